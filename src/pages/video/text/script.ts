import { computed, reactive, toRefs, watch } from 'vue'
import { store } from '@/app/store'
import type { Loaded } from '@/common/js/loaded'
import { useUnsaved } from '@/common/js/unsaved'
import { fieldsOf } from '@/common/js/util'
import { usePage } from '@/platform/pages'
import { AiTextTemplate, ENGLISH, type TimbreLanguage } from '@/types/creation'
import { MakingType, type DigitalVideo } from '@/types/video'
import type { VideoDraft } from '../parts/drafts'
import { followTranslation, hasLostTranslation, useTranslatedText } from '../parts/script/translation'
import { savedLanguage, speakerOf, spokenLanguage } from '../parts/voices/voiceLanguages'

/** How far a video is with its script. */
const STEP = 3

/**
 * The script of a video while it is written: the member's own text, or the one by AI in its place, with a translation. What
 * is shown is what is saved.
 */
export function useScript(draft: VideoDraft, languages: Loaded<TimbreLanguage[]>) {
  const { form: byAi } = useUnsaved(['script by AI', usePage().query.id], { text: '', isShown: false })
  const { text: realTextAIContent, isShown: isByAi } = toRefs(byAi)
  const realTextContent = computed({
    get: () => draft.data?.realTextContent ?? '',
    set: (text) => (draft.data!.realTextContent = text),
  })

  const editor = useTranslatedText(
    reactive({
      text: computed({
        get: () => (isByAi.value ? realTextAIContent : realTextContent).value,
        set: (text) => ((isByAi.value ? realTextAIContent : realTextContent).value = text),
      }),
      translation: computed({
        get: () => draft.data?.translateTextContent ?? '',
        set: (text) => (draft.data!.translateTextContent = text),
      }),
      languageId: ENGLISH as number,
    }),
  )

  const firstLanguage = computed(
    () => draft.data && languages.data && spokenLanguage(draft.data, languages.data),
  )
  const translatedInto = ({ promptLanguageName }: DigitalVideo) =>
    Number(promptLanguageName) || editor.shown.languageId
  let hasCome = false
  // It has come, or another page has chosen a language or another voice.
  watch([firstLanguage, () => draft.data?.timbreId], ([languageId]) => {
    if (languageId === undefined) return
    editor.shown.languageId = languageId
    if (hasCome) return
    hasCome = true
    editor.setStored(translatedInto(draft.data!), hasLostTranslation(draft))
  })
  followTranslation(editor, draft, translatedInto)

  /** A new voice leaves a script without a language, and nobody should pay for the video like that. */
  const lacksLanguage = () =>
    !!draft.data?.realTextContent && !!languages.data && !savedLanguage(draft.data, languages.data)

  const isChanged = () =>
    isByAi.value ||
    draft.isChanged() ||
    lacksLanguage() ||
    (firstLanguage.value !== undefined && firstLanguage.value !== editor.shown.languageId)

  // What the record has of a script.

  const shownText = () => ({
    realTextContent: editor.shown.text,
    translateTextContent: editor.currentTranslation(),
    promptLanguageName: editor.shown.languageId,
  })

  const shownLanguage = () => ({
    languageId: editor.shown.languageId,
    ...(draft.data?.timbreMaking !== MakingType.own && { timbreLanguageId: rowOf(editor.shown.languageId) }),
  })

  function show(author: 'member' | 'ai') {
    isByAi.value = author === 'ai'
    editor.tab = 'text'
  }

  return reactive({
    editor,
    isByAi,
    realTextContent,
    /** Whoever writes an own text can go back to that of AI. */
    hasAiText: computed(() => !!realTextAIContent.value),
    show,

    takeFromAi(text: string) {
      realTextAIContent.value = text
      show('ai')
    },

    isChanged,

    /** What the record does not have of a changed script. The text by AI is kept beside it, with the own one beneath. */
    written: (): Partial<DigitalVideo> =>
      hasCome && isChanged()
        ? { ...shownText(), realTextContent: realTextContent.value, ...shownLanguage() }
        : {},

    /** `prompt` is what AI was told, if it was asked. Answers whether the server has taken it. */
    async save(prompt = ''): Promise<boolean> {
      const video = draft.data
      if (!video || !editor.isComplete() || !(await editor.isTranslated())) return false
      const text = shownText()
      const language = shownLanguage()
      const speaker = speakerOf(video)
      const fields = {
        enableSubtitle: video.enableSubtitle,
        ...text,
        textGenType: isByAi.value ? 2 : 1,
        prompt: prompt || realTextContent.value,
        templateId: AiTextTemplate.script,
        appLanguageName: store.getCurLan,
      }
      // Untouched, it goes out as it was written, by AI too. One from elsewhere lacks some of these until it has been here.
      if (!isChanged() && (video.step ?? 0) >= STEP) {
        const names = Object.keys({ ...fields, ...language }) as (keyof DigitalVideo)[]
        return !!(await draft.saveStep(fieldsOf(video, ...names)))
      }
      // A voice that another phone has chosen meanwhile gets a language of its own.
      const written = (newest: DigitalVideo) => ({
        ...fields,
        ...(speakerOf(newest) === speaker && language),
      })
      if (!(await draft.saveStep(written, STEP))) return false
      if (isByAi.value) realTextAIContent.value = ''
      show('member')
      Object.assign(editor.shown, { text: text.realTextContent, translation: text.translateTextContent })
      editor.setStored()
      return true
    },
  })

  /** A voice of the library has rows of its own for its languages. */
  function rowOf(languageId: number) {
    return languages.data?.find((row) => row.languageId === languageId)?.id ?? ('' as const)
  }
}
