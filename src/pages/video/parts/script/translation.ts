import { reactive, watch } from 'vue'
import type { Draft } from '@/common/js/draft'
import { newestOnly } from '@/common/js/newestOnly'
import { doPaste, showToast } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { loading } from '@/platform/notice'
import type { AiTranslateReply, AiTranslateRequest } from '@/types/creation'
import type { DigitalVideo } from '@/types/video'

/** The most characters of a script, and of its translation. */
export const SCRIPT_LIMIT = 3000

export interface TranslatedText {
  text: string
  translation: string
  /** To translate into; 0 while none is chosen. */
  languageId: number
}

/** The lines of a video were changed, and kept on the phone without the translation that they had. */
export const hasLostTranslation = (draft: Draft<DigitalVideo>): boolean =>
  draft.isChanged('translateTextContent') && !draft.data?.translateTextContent

/**
 * Tells a script of each translation that another page or phone has written into its record: it is of the text that came with
 * it, which the member may have changed here.
 */
export function followTranslation(
  script: TranslatedScript,
  draft: Draft<DigitalVideo>,
  languageOf: (video: DigitalVideo) => number = () => script.shown.languageId,
): void {
  watch(
    () => draft.data?.translateTextContent,
    () => {
      if (!draft.data || draft.isChanged('translateTextContent')) return
      const text = draft.isChanged('realTextContent') ? '' : (draft.data.realTextContent ?? '')
      script.takeTranslation(text, languageOf(draft.data))
    },
  )
}

/**
 * A text that the member writes beside its translation. `shown` are the page's own fields, as the member sees them.
 * Whatever changes, a translation goes with the text and the language that it was made for.
 */
export function useTranslatedText(shown: TranslatedText, waiting = '') {
  /** The last translation that came from the server. */
  let made: TranslatedText | undefined
  /** The text has had a translation, or was to get one: others are saved without. */
  let isWanted = false

  const isOfText = () => made?.text === shown.text && made.languageId === shown.languageId
  /** It is not that of the text, nor has the member worked on it. */
  const isOutdated = () => !isOfText() && shown.translation === (made?.translation ?? '')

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
    isComplete: (): boolean => (shown.text ? script.hasLanguage() : showToast('请输入文案')),
    hasLanguage: (): boolean => !!shown.languageId || showToast('请选择语言'),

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

    translate() {
      isWanted = true
      return take(ask(shown))
    },

    async paste() {
      const text = await doPaste()
      if (text) shown[script.tab] = text.slice(0, SCRIPT_LIMIT)
    },

    /** To be awaited before a save: translates a changed text anew. Answers whether its translation is there. */
    async isTranslated(): Promise<boolean> {
      const isMissing = () => !!shown.text && isWanted && isOutdated()
      if (isMissing()) await script.translate()
      return !isMissing()
    },

    /** The translation, but for one that is outdated. */
    currentTranslation: () => (isOutdated() ? '' : shown.translation),

    /**
     * What is shown belongs together; `languageId` is what its translation was made for. `hadTranslation` is for a text that
     * was changed and kept without its own.
     */
    setStored(languageId = shown.languageId, hadTranslation = false) {
      made = shown.translation ? { ...shown, languageId } : undefined
      isWanted = hadTranslation || !!made
    },

    /** The translation that is shown has come from elsewhere. */
    takeTranslation(text: string, languageId: number) {
      made = { text, languageId, translation: shown.translation }
      if (text === shown.text) isWanted = !!shown.translation
    },
  })
  // The sound of a video can take the place of both. Then the text has to be written first, and no tab leads back to it.
  watch(
    () => shown.text,
    (text) => {
      if (!text) script.tab = 'text'
    },
  )
  return script
}

export type TranslatedScript = ReturnType<typeof useTranslatedText>
