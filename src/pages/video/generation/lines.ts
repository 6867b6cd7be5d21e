import { computed, reactive, watch } from 'vue'
import type { Draft } from '@/common/js/draft'
import { useUnsavedChanges } from '@/common/js/unsaved'
import { unlessGenerating } from '@/common/js/work'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { usePage } from '@/platform/pages'
import { ENGLISH } from '@/types/creation'
import type { DigitalVideo } from '@/types/video'
import { isStored } from '../parts/drafts'
import {
  followTranslation,
  hasLostTranslation,
  useTranslatedText,
  type TranslatedText,
} from '../parts/script/translation'
import { spokenLanguage } from '../parts/voices/voiceLanguages'
import { raisedStep } from '../parts/wizard'

interface ReplacedLines extends TranslatedText {
  /** It may have been that of an older text, which is not kept. */
  hadTranslation: boolean
}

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

  /** What is saved has a language, and no translation of an older text. */
  const settled = () => ({
    languageId: editor.shown.languageId,
    translateTextContent: editor.currentTranslation(),
  })

  const settle = () => Object.assign(draft.data!, settled())

  /** The record loses its lines to the sound of a video. They stay on the phone, for members who go back to them. */
  const { earlier = {} } = useUnsavedChanges(['replaced lines', usePage().query.id], () => replaced, {
    lasts: true,
  })
  let replaced: Partial<ReplacedLines> = earlier

  async function store(): Promise<boolean> {
    if (!(await editor.isTranslated())) return false
    settle()
    return isStored(draft)
  }

  return {
    editor,

    /** What the record does not have of changed lines. */
    written: (): Partial<DigitalVideo> => (draft.isChanged() ? settled() : {}),

    takeFromAi(text: string) {
      editor.shown.text = text
      void editor.translate()
    },

    /** Keeps the whole record as it is now. Answers whether the server has it, as does `save`. */
    store,

    /** To be called before the sound of a video takes the place of the lines, or of another sound. */
    keepLines() {
      if (draft.data!.useCustomerAudio) return
      const { text, translation, languageId } = editor.shown
      replaced = { text, translation: editor.currentTranslation(), languageId, hadTranslation: !!translation }
    },

    /** Gives up the sound. */
    async restoreLines() {
      const { hadTranslation, ...lines } = replaced
      draft.data!.useCustomerAudio = ''
      Object.assign(editor.shown, lines)
      editor.setStored(undefined, hadTranslation)
      if (await store()) replaced = {}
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
