import { computed, reactive, ref, watch } from 'vue'
import { LANMSG } from '@/app/store'
import { isSame } from '@/common/js/merging'
import { LEARNING_MATRIX } from '@/common/js/records'
import { fieldsOf, showToast } from '@/common/js/util'
import { hasTitle } from '@/components/publishing/settings'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { isIdle, usePage } from '@/platform/pages'
import type { MatrixTask, MatrixTaskAccount } from '@/types/learningMatrix'
import { useRecord } from '../../parts/drafts'
import { speakerText } from '../../parts/learning/lines'
import { useShownAccount } from '../../parts/matrixDescriptions/shownAccount'

const { other } = API.video.learningMatrix

/** What was said of the source, that in the member's language, and what AI made of it for each account. */
export const DescTab = { source: 1, translation: 2, imitation: 3 } as const
export type DescTab = (typeof DescTab)[keyof typeof DescTab]

type TaskText = 'sourceVideoTitle' | 'sourceVideoText' | 'sourceVideoTitleTranslate' | 'sourceVideoTranslate'
type AccountText = 'videoNameAiText' | 'videoDescAiText'
type Imitation = Pick<MatrixTaskAccount, AccountText>

const imitationOf = (account: MatrixTaskAccount): Imitation =>
  fieldsOf(account, 'videoNameAiText', 'videoDescAiText')

export const labelOf = (account: MatrixTaskAccount) =>
  speakerText({ ...account, accountLanguageName: account.lastLanguageName })

/** An account as it is saved, with what the picker shows of it. */
const entryOf = (account: MatrixTaskAccount, currindex: number) => ({
  ...account,
  text: labelOf(account),
  value: account.id,
  currindex,
})

/**
 * What is said of the videos of a learning matrix. What is changed outlives a reload and a visit to the hot topics, which
 * come back with the text that they were given.
 */
export function useTaskDescriptions(cutId: string) {
  const page = usePage()
  const { isRestored, query } = page
  const task = useRecord(LEARNING_MATRIX)
  const tab = ref<DescTab>(DescTab.translation)
  const accounts = computed(() => task.data && (task.data.matrixTaskAccountList ?? []))
  const shown = useShownAccount(['matrixDesc', cutId], () => accounts.value)
  const current = computed(() => accounts.value?.[shown.value])

  /** The text of the tab that is shown. */
  const textOf = (source: TaskText, translation: TaskText, imitation: AccountText) =>
    computed({
      get() {
        if (tab.value === DescTab.imitation) return current.value?.[imitation] ?? ''
        return task.data?.[tab.value === DescTab.source ? source : translation] ?? ''
      },
      set(text) {
        if (tab.value === DescTab.translation) task.data![translation] = text
        else if (tab.value === DescTab.imitation && current.value) current.value[imitation] = text
      },
    })

  /** Which of an account's texts gets the topics. */
  const topicField = (account: MatrixTaskAccount): AccountText =>
    hasTitle(account) ? 'videoNameAiText' : 'videoDescAiText'

  function takeTopics(record: MatrixTask) {
    const { topic, textindex } = query
    if (!topic || isRestored) return
    if (Number(textindex) === DescTab.translation) record.sourceVideoTranslate = topic
    else if (current.value) current.value[topicField(current.value)] = topic
  }
  watch(
    () => task.data,
    (record) => record && takeTopics(record),
    { once: true },
  )

  /** Those whose texts the server does not have yet, or may not have. */
  function changedAccounts(): MatrixTaskAccount[] {
    const change = task.changes()?.matrixTaskAccountList
    const known = change ? ([change.theirs, ...(change.sent ?? [])] as MatrixTaskAccount[][]) : []
    const isNew = (account: MatrixTaskAccount) =>
      known.some(
        (rows) =>
          !isSame(
            account,
            rows.find(({ id }) => id === account.id),
          ),
      )
    return accounts.value?.filter(isNew) ?? []
  }

  /** What AI has written here last, by the id of the account. */
  const written = new Map<number, Imitation>()

  return reactive({
    task,
    shown,
    tab,
    accounts,
    current,
    title: textOf('sourceVideoTitle', 'sourceVideoTitleTranslate', 'videoNameAiText'),
    text: textOf('sourceVideoText', 'sourceVideoTranslate', 'videoDescAiText'),

    /** What the hot topics are added to. */
    textForTopics(): string | undefined {
      if (tab.value === DescTab.translation) return task.data?.sourceVideoTranslate
      return current.value?.[topicField(current.value)]
    },

    /** AI would write over words of the member's that are not on the screen. */
    wouldReplaceUnseen(): boolean {
      const seen = tab.value === DescTab.imitation ? current.value : undefined
      return changedAccounts().some(
        (account) => account !== seen && !isSame(imitationOf(account), written.get(account.id)),
      )
    },

    /** Has AI write for all accounts anew, after the translation as it stands here. */
    async rewrite() {
      const { id, sourceVideoTranslate: videoDesc, sourceVideoTitleTranslate: videoName } = task.data!
      const body = { id, videoDesc, videoName }
      // The answer has no ids, and the accounts can come in another order meanwhile.
      const asked = accounts.value?.map((account) => account.id) ?? []
      const reply = await SERVICE.POSTREQUEST<Imitation[]>(other.regeneratorDesc, body)
      // Who goes back meanwhile is asked about the texts as they stand.
      if (reply?.code !== 0 || !isIdle(page)) return
      accounts.value?.forEach((account) => {
        const texts = reply.data?.[asked.indexOf(account.id)]
        if (!texts) return
        const { videoNameAiText, videoDescAiText } = texts
        Object.assign(account, { videoNameAiText, videoDescAiText })
        written.set(account.id, imitationOf(account))
      })
      if (page.shown) showToast(LANMSG.operateOk)
    },

    isChanged: () => task.isChanged(),

    /** Answers whether the server has them. */
    async save(): Promise<boolean> {
      const send = (record: MatrixTask) => {
        const translation = fieldsOf(record, 'id', 'sourceVideoTitleTranslate', 'sourceVideoTranslate')
        const matrixTaskAccountList = record.matrixTaskAccountList?.map(entryOf)
        return SERVICE.POSTREQUEST(other.updateAccount(cutId), { ...translation, matrixTaskAccountList })
      }
      return (await task.saveWhole({}, send))?.code === 0
    },
  })
}
