import { reactive } from 'vue'
import { newestOnly } from '@/common/js/newestOnly'
import { doPaste, showToast } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { loading } from '@/platform/notice'
import type { AiTranslateReply, AiTranslateRequest } from '@/types/creation'

/** The most characters of a script, and of its translation. */
export const SCRIPT_LIMIT = 3000

export interface TranslatedText {
  text: string
  translation: string
  /** To translate into; 0 while none is chosen. */
  languageId: number
}

/**
 * A text that the member writes beside its translation. `shown` are the page's own fields, as the member sees them.
 * Whatever changes, a translation goes with the text and the language that it was made for.
 */
export function useTranslatedText(shown: TranslatedText, waiting = '') {
  /** The last translation that came from the server. */
  let made: TranslatedText | undefined

  const isOfText = () => made?.text === shown.text && made.languageId === shown.languageId

  const take = newestOnly((next: TranslatedText | undefined) => {
    if (!next) return
    made = next
    shown.translation = next.translation
  })

  async function ask({ text, languageId }: TranslatedText): Promise<TranslatedText | undefined> {
    const body: AiTranslateRequest = { languageId, prompt: text, languageTranslateCacheEnumId: 1 }
    const path = API.video.text.aiTranslate
    const asking = SERVICE.POSTREQUEST<AiTranslateReply>(path, body, { showLoading: false })
    const reply = await loading.during(asking, waiting)
    if (reply?.code === 0) return { text, languageId, translation: reply.data?.second ?? '' }
  }

  const script = reactive({
    shown,
    tab: 'text' as 'text' | 'translation',

    /** Tells the member what is missing. */
    isComplete(): boolean {
      if (!shown.text) return showToast('请输入文案')
      return !!shown.languageId || showToast('请选择语言')
    },

    async showTab(tab: typeof script.tab) {
      if (!script.isComplete()) return
      script.tab = tab
      if (tab === 'translation' && !(shown.translation && isOfText())) await script.translate()
    },

    async setLanguage(languageId: number) {
      shown.languageId = languageId
      if (!shown.text) return showToast('请输入提示词')
      script.tab = 'translation'
      await script.translate()
    },

    translate: () => take(ask(shown)),

    async paste() {
      const text = await doPaste()
      if (text) shown[script.tab] = text.slice(0, SCRIPT_LIMIT)
    },

    /** What to save as the translation: none in place of an older text's, unless the member has worked on it. */
    currentTranslation: () =>
      shown.translation !== made?.translation || isOfText() ? shown.translation : '',

    /** What is shown lies together on the server; `languageId` is what its translation was made for. */
    setStored(languageId = shown.languageId) {
      made = { ...shown, languageId }
    },
  })
  return script
}

export type TranslatedScript = ReturnType<typeof useTranslatedText>
