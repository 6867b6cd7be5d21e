import { computed, reactive, shallowRef, watch } from 'vue'
import { LANMSG, store } from '@/app/store'
import { useAiText } from '@/common/js/aiText'
import { useEditedRows } from '@/common/js/editedRows'
import { MIX_CUT } from '@/common/js/records'
import { queueOf } from '@/common/js/saveQueue'
import { loadMatrixAccounts, saveMatrixAccounts, showToast, SocketKind } from '@/common/js/util'
import { askTitle, askTranslation } from '@/components/publishing/aiCopy'
import { usePage } from '@/platform/pages'
import { AiTextTemplate } from '@/types/creation'
import type { MatrixAccountSetting } from '@/types/matrix'
import { ShotTextLength } from '@/types/mixCut'
import { useShownAccount } from '../../parts/matrixDescriptions/shownAccount'

/** What is said of the video of one account. The other texts help the member, and are not saved. */
export interface VideoDesc extends MatrixAccountSetting {
  tab?: 'text' | 'translation'
  /** What AI was told last. */
  guideText?: string
  videoTitle?: string
  shortVideoTitleTranslate?: string
  shortVideoDescTranslate?: string
}

/**
 * The descriptions of a task's videos, one account at a time. What is changed outlives a reload and a visit to the hot
 * topics, which come back with the text of the account that was shown.
 */
export function useDescriptions(cutId: string) {
  const { isRestored, query } = usePage()
  const list = useEditedRows<VideoDesc>({
    of: ['videoDesc', cutId],
    ask: (options) => loadMatrixAccounts(cutId, options),
    queue: queueOf(MIX_CUT.name, cutId),
  })
  const shown = useShownAccount(['videoDesc', cutId], () => list.rows)
  const current = computed(() => list.rows?.[shown.value])

  const writing = useAiText(SocketKind.description)
  /** Whom AI writes for, whoever is shown meanwhile. */
  const writtenFor = shallowRef<VideoDesc>()
  watch(
    () => writing.text,
    (text) => writtenFor.value && (writtenFor.value.videoDesc = text),
    { flush: 'sync' },
  )

  let { topic } = isRestored ? {} : query
  watch(current, () => {
    if (topic) texts.describe(topic)
    topic = undefined
  })

  const texts = reactive({
    list,
    shown,
    current,
    writing,
    /** AI writes what is shown. */
    isWritten: computed(() => writing.isOn && writtenFor.value === current.value),

    /** Also from elsewhere, while its translation is shown. */
    describe(text: string) {
      if (!current.value) return
      current.value.tab = 'text'
      // What AI still writes is added to it.
      if (texts.isWritten) writing.text = text
      else current.value.videoDesc = text
    },

    /** Has AI write for the account that is shown. Its old text stays until a new one comes. */
    async create(prompt: string) {
      const account = current.value
      if (!account) return
      Object.assign(account, { guideText: prompt, tab: 'text' })
      writtenFor.value = undefined
      writing.text = account.videoDesc ?? ''
      writtenFor.value = account
      const { languageId, platform } = account
      const order = { languageId: Number(languageId), prompt, platform }
      await writing.start({ ...order, flag: 'open', templateId: AiTextTemplate.description })
    },

    async showTab(tab: VideoDesc['tab']) {
      const account = current.value
      if (!account?.videoDesc) return showToast('请输入视频介绍')
      account.tab = tab
      if (tab !== 'translation') return
      const text = { languageId: Number(account.languageId), prompt: account.videoDesc }
      const [title, desc] = await Promise.all([
        askTitle({ ...text, platform: account.platform }),
        askTranslation({ ...text, appLanguageName: store.getCurLan }),
      ])
      if (title) account.shortVideoTitleTranslate = title.aiTranslate ?? ''
      if (desc) account.shortVideoDescTranslate = desc.second ?? ''
    },

    isChanged: () => list.isChanged('videoDesc'),

    /** Answers whether the server has them. */
    async save(): Promise<boolean> {
      const missing = missingText(list.rows)
      // Another phone may have written it.
      if (missing) void list.load()
      if (missing) return showToast(missing)
      return list.save(['videoDesc'], (rows) =>
        saveMatrixAccounts(
          cutId,
          rows.map(({ id, videoDesc, guideText: prompt = '' }) => ({ id, videoDesc, prompt })),
        ),
      )
    },
  })
  return texts
}

export type Descriptions = ReturnType<typeof useDescriptions>

export const isLongEnough = ({ videoDesc }: VideoDesc) => (videoDesc ?? '').length >= ShotTextLength.least

/** What has still to be written on some account. */
export function missingText(rows: VideoDesc[] = []): string | undefined {
  const { makeVideoTextTips, setTextLenTips } = LANMSG.videoPage
  if (rows.some(({ videoDesc }) => !videoDesc)) return makeVideoTextTips
  if (!rows.every(isLongEnough)) return setTextLenTips
}
