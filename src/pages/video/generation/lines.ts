import { computed, reactive, watch } from 'vue'
import type { Draft } from '@/common/js/draft'
import { unlessGenerating } from '@/common/js/work'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { ENGLISH } from '@/types/creation'
import type { DigitalVideo } from '@/types/video'
import { isStored } from '../parts/drafts'
import { followTranslation, hasLostTranslation, useTranslatedText } from '../parts/script/translation'
import { spokenLanguage } from '../parts/voices/voiceLanguages'
import { raisedStep } from '../parts/wizard'

/** The lines that a voice will speak in a video made by AI. They are written into its record. */
export function useLines(draft: Draft<DigitalVideo>) {
  const textOf = (key: 'realTextContent' | 'translateTextContent') =>
    computed({
      get: () => draft.data?.[key] ?? '',
      set: (text) => (draft.data![key] = text),
    })

  const editor = useTranslatedText(
    reactive({
      text: textOf('realTextContent'),
      translation: textOf('translateTextContent'),
      languageId: computed({
        get: () => (draft.data ? spokenLanguage(draft.data, []) : ENGLISH),
        set: (languageId) => (draft.data!.languageId = languageId),
      }),
    }),
    'AI正在翻译中...',
  )
  watch(
    () => draft.data !== undefined,
    () => editor.setStored(undefined, hasLostTranslation(draft)),
  )
  followTranslation(editor, draft)

  /** What is saved has a text, if an empty one, a language, and no translation of an older text. */
  const settled = () => ({
    realTextContent: editor.shown.text,
    languageId: editor.shown.languageId,
    translateTextContent: editor.currentTranslation(),
  })

  const settle = () => Object.assign(draft.data!, settled())

  return {
    editor,

    /** What the record does not have of changed lines. */
    written: (): Partial<DigitalVideo> => (draft.isChanged() ? settled() : {}),

    takeFromAi(text: string) {
      editor.shown.text = text
      void editor.translate()
    },

    /** Keeps the whole record as it is now. Answers whether the server has it, as does `save`. */
    async store(): Promise<boolean> {
      if (!(await editor.isTranslated())) return false
      settle()
      return isStored(draft)
    },

    /** Gives the lines to the dubbing. */
    async save(): Promise<boolean> {
      if (!editor.isComplete() || !(await editor.isTranslated())) return false
      settle()
      const send = (record: DigitalVideo) => SERVICE.POSTREQUEST(API.video.generation.textByAi, record)
      const fieldsOf = unlessGenerating((newest: DigitalVideo) => raisedStep(newest, 2))
      return (await draft.saveWhole(fieldsOf, send))?.code === 0
    },
  }
}
