import { computed, reactive, watch } from 'vue'
import { useTabLists } from '@/common/js/tabLists'
import { loadCustomTimbreLanguages, loadTimbreLanguages } from '@/common/js/util'
import { onShow } from '@/platform/pages'
import { ENGLISH, type TimbreLanguage } from '@/types/creation'
import { MakingType, NOT_CHOSEN, type DigitalVideo } from '@/types/video'

const OWN_VOICE = -1
const NO_VOICE = 0

/** Tells one voice from another: each speaks languages of its own. */
export const speakerOf = ({ timbreMaking, timbreId }: DigitalVideo) =>
  timbreMaking === MakingType.own ? OWN_VOICE : timbreId || NO_VOICE

/** The languages that the voice of a video speaks, never those of the voice before. A video without a voice has none. */
export function useVoiceLanguages(video: () => DigitalVideo | undefined) {
  const voices = useTabLists<TimbreLanguage>(async (voice, options) => {
    if (voice === NO_VOICE) return { code: 0 }
    return voice === OWN_VOICE ? loadCustomTimbreLanguages(options) : loadTimbreLanguages(voice, options)
  })
  const load = async () => voices.list?.load()
  onShow(load)
  watch(
    () => video() && speakerOf(video()!),
    (voice) => voice !== undefined && voices.open(voice),
  )
  return reactive({
    data: computed(() => voices.list?.data),
    failure: computed(() => voices.list?.failure),
    load,
  })
}

/** A video without a voice is offered none, and may have any. */
const isSpoken = (languageId: number, offered: TimbreLanguage[]) =>
  !offered.length || offered.some((row) => row.languageId === languageId)

/** What a video is spoken in, as its record says; nothing until a language was chosen for its voice. */
export function savedLanguage(video: DigitalVideo, offered: TimbreLanguage[]): number | undefined {
  const row = video.timbreMaking !== MakingType.own && offered.find(({ id }) => id === video.timbreLanguageId)
  const languageId = row ? row.languageId : video.languageId
  if (languageId && languageId !== NOT_CHOSEN && isSpoken(languageId, offered)) return languageId
}

/** A new voice leaves a video without a language, which it cannot be made without. */
export const hasLostLanguage = ({ timbreMaking, languageId, timbreLanguageId }: DigitalVideo) =>
  languageId === NOT_CHOSEN && (timbreMaking === MakingType.own || timbreLanguageId === NOT_CHOSEN)

/** The language to begin with; 0 where the member has to choose one. */
export const spokenLanguage = (video: DigitalVideo, offered: TimbreLanguage[]): number =>
  savedLanguage(video, offered) ?? (isSpoken(ENGLISH, offered) ? ENGLISH : 0)
