import { computed, reactive, toRaw, watch } from 'vue'
import { loadedRecord } from '@/common/js/draft'
import type { Changes } from '@/common/js/editedRecord'
import type { Ask } from '@/common/js/loadable'
import type { SaveQueue } from '@/common/js/saveQueue'
import { useUnsavedChanges } from '@/common/js/unsaved'
import { fieldsOf } from '@/common/js/util'
import { usePage } from '@/platform/pages'
import type { ChosenAccount, MatrixAccount, PlatformAccountGroup } from '@/types/matrix'
import type { ReplyEnvelope } from '@/types/reply'
import { accountsOf, canChoose, isChosen, tabsOf, type PlatformTab } from './matrixChoice'

/** What the server tells of the accounts, and of each by its id whether it is chosen. */
interface Choice {
  groups: PlatformAccountGroup[]
  [accountId: number]: boolean | undefined
}

const choiceOf = (groups: PlatformAccountGroup[]): Choice => ({
  ...Object.fromEntries(groups.flatMap(accountsOf).map((account) => [account.id, isChosen(account)])),
  groups,
})

/**
 * The accounts of the member among which those of a task are chosen, for `MatrixAccountPlatformsList`. They come anew with
 * each `load`, but what the member has changed stays, also over a reload of the page. `queue` is that of the task's saves.
 */
export function useMatrixAccounts(ask: Ask<PlatformAccountGroup[]>, queue: SaveQueue) {
  const { config, query } = usePage()
  const { earlier } = useUnsavedChanges(
    ['accounts', config.path, query.cutId],
    (): Changes | undefined => choice.changes(),
    { lasts: true },
  )
  const choice = loadedRecord<Choice>(
    async (options) => {
      const reply = await ask(options)
      return reply && { ...reply, data: choiceOf(reply.data ?? []) }
    },
    { earlier, queue },
  )

  /** As its list shows and changes it. What has gone out of reach since the member chose it is not chosen any more. */
  const marked = (account: MatrixAccount): MatrixAccount => ({
    ...account,
    childList: account.childList?.map(marked),
    get choose() {
      return choice.data?.[account.id] === true && (isChosen(account) || canChoose(account))
    },
    set choose(isMine) {
      choice.data![account.id] = isMine
    },
  })

  const accounts = reactive({
    groups: computed(() =>
      (toRaw(choice.data?.groups) ?? []).map((group) => ({
        ...group,
        shortVideoAccountList: group.shortVideoAccountList?.map(marked),
      })),
    ),
    tabs: [] as PlatformTab[],
    isLoaded: computed(() => choice.data !== undefined),
    failure: computed(() => choice.failure),
    load: choice.load,
    chosen: computed((): ChosenAccount[] =>
      accounts.groups
        .flatMap(accountsOf)
        .filter(isChosen)
        .map((account) =>
          fieldsOf(account, 'id', 'productPublishId', 'windowSaleGoodsId', 'ownerProductUrl'),
        ),
    ),

    /**
     * Has `send` save those that the task has by then, but for what the member has changed here. Answers whether the server
     * has them.
     */
    async save(send: (chosen: ChosenAccount[]) => Promise<ReplyEnvelope | undefined>): Promise<boolean> {
      return (await choice.saveWhole({}, () => send(accounts.chosen)))?.code === 0
    },

    /** It takes no changes any more: they are chosen as it has them. */
    dropChanges() {
      for (const [id, { theirs }] of Object.entries(choice.changes() ?? {}))
        choice.data![Number(id)] = theirs as boolean | undefined
      accounts.tabs = tabsOf(accounts.groups)
    },
  })

  watch(
    () => accounts.groups,
    (groups) => (accounts.tabs = tabsOf(groups)),
  )
  return accounts
}
