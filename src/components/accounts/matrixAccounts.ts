import { computed, reactive, watch } from 'vue'
import { useLoaded } from '@/common/js/loaded'
import { useUnsavedChanges } from '@/common/js/unsaved'
import { fieldsOf } from '@/common/js/util'
import type { CallOptions } from '@/config/service/reply'
import { usePage } from '@/platform/pages'
import type { ChosenAccount, PlatformAccountGroup } from '@/types/matrix'
import type { ReplyEnvelope } from '@/types/reply'
import { accountsOf, canChoose, isChosen, tabsOf, type PlatformTab } from './matrixChoice'

/** By account id. */
type Marks = Record<string, boolean>

const marksOf = (groups: PlatformAccountGroup[]): Marks =>
  Object.fromEntries(groups.flatMap(accountsOf).map((account) => [account.id, isChosen(account)]))

/**
 * The accounts of the member among which those of a task are chosen, for `MatrixAccountPlatformsList`. They come anew with
 * each `load`, but what the member has changed stays, also over a reload of the page.
 */
export function useMatrixAccounts(
  ask: (options: CallOptions) => Promise<ReplyEnvelope<PlatformAccountGroup[]> | undefined>,
) {
  const { config, query } = usePage()
  const { earlier } = useUnsavedChanges<Marks>(['accounts', config.path, query.cutId], changes, {
    lasts: true,
  })
  const loaded = useLoaded<PlatformAccountGroup[]>([], ask)
  /** As the server has them. */
  let saved: Marks | undefined

  const accounts = reactive({
    groups: [] as PlatformAccountGroup[],
    tabs: [] as PlatformTab[],
    isLoaded: computed(() => loaded.data !== undefined),
    failure: computed(() => loaded.failure),
    load: loaded.load,
    chosen: computed((): ChosenAccount[] =>
      accounts.groups
        .flatMap(accountsOf)
        .filter(isChosen)
        .map((account) =>
          fieldsOf(account, 'id', 'productPublishId', 'windowSaleGoodsId', 'ownerProductUrl'),
        ),
    ),
    /** The server has taken what is chosen. */
    keep: () => (saved = marksOf(accounts.groups)),
    /** It takes no changes any more: they are chosen as it has them. */
    dropChanges() {
      for (const account of accounts.groups.flatMap(accountsOf)) account.choose = saved?.[account.id]
      accounts.tabs = tabsOf(accounts.groups)
    },
  })

  function changes(): Marks | undefined {
    if (!saved) return
    const mine = Object.entries(marksOf(accounts.groups))
    return Object.fromEntries(mine.filter(([id, chosen]) => chosen !== saved![id]))
  }

  watch(
    () => loaded.data,
    (groups = []) => {
      const mine = changes() ?? earlier ?? {}
      saved = marksOf(groups)
      for (const account of groups.flatMap(accountsOf)) {
        const chosen = mine[account.id]
        // What has gone out of reach since can't be chosen any more.
        if (chosen === false || (chosen && canChoose(account))) account.choose = chosen
      }
      Object.assign(accounts, { groups, tabs: tabsOf(groups) })
    },
  )
  return accounts
}
