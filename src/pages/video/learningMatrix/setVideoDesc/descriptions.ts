import { computed, reactive, ref, watch } from 'vue'
import { LANMSG } from '@/app/store'
import { useUnsaved } from '@/common/js/unsaved'
import { showToast } from '@/common/js/util'
import { hasTitle } from '@/components/publishing/settings'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { isIdle, usePage } from '@/platform/pages'
import type { MatrixTask, MatrixTaskAccount } from '@/types/learningMatrix'
import { useMatrixTask } from '../../parts/learning/task'

const { other } = API.video.learningMatrix

/** What was said of the source, that in the member's language, and what AI made of it for each account. */
export const DescTab = { source: 1, translation: 2, imitation: 3 } as const
export type DescTab = (typeof DescTab)[keyof typeof DescTab]

type TaskText = 'sourceVideoTitle' | 'sourceVideoText' | 'sourceVideoTitleTranslate' | 'sourceVideoTranslate'
type AccountText = 'videoNameAiText' | 'videoDescAiText'
type AccountTexts = Partial<Pick<MatrixTaskAccount, AccountText>>

/**
 * What is said of the videos of a learning matrix. What is changed outlives a reload and a visit to the hot topics, which
 * come back with the text that they were given.
 */
export function useTaskDescriptions(cutId: string) {
  const page = usePage()
  const { isRestored, query } = page
  const task = useMatrixTask()
  /** By account, and apart from them: what another phone has written for the others meanwhile is to stay. */
  const written: Record<number, AccountTexts | undefined> = {}
  const { form } = useUnsaved(['matrixDesc', cutId], { shown: 0, written })
  const tab = ref<DescTab>(DescTab.translation)
  const stored = () => task.data?.matrixTaskAccountList ?? []
  const accounts = computed(
    () => task.data && stored().map((account) => ({ ...account, ...form.written[account.id] })),
  )
  const current = computed(() => accounts.value?.[form.shown] ?? accounts.value?.[0])

  function write({ id }: MatrixTaskAccount, texts: AccountTexts) {
    form.written[id] = { ...form.written[id], ...texts }
  }

  const isRewritten = (account: MatrixTaskAccount) =>
    Object.entries(form.written[account.id] ?? {}).some(
      ([field, text]) => text !== account[field as AccountText],
    )

  /** The text of the tab that is shown. */
  const textOf = (source: TaskText, translation: TaskText, imitation: AccountText) =>
    computed({
      get() {
        if (tab.value === DescTab.imitation) return current.value?.[imitation] ?? ''
        return task.data?.[tab.value === DescTab.source ? source : translation] ?? ''
      },
      set(text) {
        if (tab.value === DescTab.translation) task.data![translation] = text
        else if (tab.value === DescTab.imitation && current.value) write(current.value, { [imitation]: text })
      },
    })

  /** Which of an account's texts gets the topics. */
  const topicField = (account: MatrixTaskAccount): AccountText =>
    hasTitle(account) ? 'videoNameAiText' : 'videoDescAiText'

  function takeTopics(record: MatrixTask) {
    const { topic, textindex } = query
    if (!topic || isRestored) return
    if (Number(textindex) === DescTab.translation) record.sourceVideoTranslate = topic
    else if (current.value) write(current.value, { [topicField(current.value)]: topic })
  }
  watch(
    () => task.data,
    (record) => record && takeTopics(record),
    { once: true },
  )

  return reactive({
    task,
    form,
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

    /** Has AI write for all accounts anew, after the translation as it stands here. */
    async rewrite() {
      const { id, sourceVideoTranslate: videoDesc, sourceVideoTitleTranslate: videoName } = task.data!
      const body = { id, videoDesc, videoName }
      const reply = await SERVICE.POSTREQUEST<Pick<MatrixTaskAccount, AccountText>[]>(
        other.regeneratorDesc,
        body,
      )
      // Who goes back meanwhile is asked about the texts as they stand.
      if (reply?.code !== 0 || !isIdle(page)) return
      stored().forEach((account, place) => {
        const { videoNameAiText, videoDescAiText } = reply.data?.[place] ?? {}
        if (reply.data?.[place]) write(account, { videoNameAiText, videoDescAiText })
      })
      if (page.shown) showToast(LANMSG.operateOk)
    },

    isChanged: () =>
      task.isChanged('sourceVideoTitleTranslate', 'sourceVideoTranslate') || stored().some(isRewritten),

    /** Answers whether the server has them. */
    async save(): Promise<boolean> {
      const { id, sourceVideoTitleTranslate, sourceVideoTranslate } = task.data!
      const reply = await task.save(
        { id, sourceVideoTitleTranslate, sourceVideoTranslate, matrixTaskAccountList: accounts.value },
        (body) => SERVICE.POSTREQUEST(other.updateAccount(cutId), body),
      )
      return reply?.code === 0
    },
  })
}
