import { watch } from 'vue'
import { useLoaded } from '@/common/js/loaded'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { onShow } from '@/platform/pages'
import { ENGLISH, type TimbreLanguage } from '@/types/creation'
import { MakingType, NOT_CHOSEN, type DigitalVideo } from '@/types/video'

/** The languages that the voice of a video speaks, anew for each voice. A video without a voice has none. */
export function useVoiceLanguages(video: () => DigitalVideo | undefined) {
  const languages = useLoaded<TimbreLanguage[]>([], () => {
    const { timbreMaking, timbreId } = video() ?? {}
    const { byCustom, byTimbreId } = API.video.language
    const isOwn = timbreMaking === MakingType.own
    if (!isOwn && !timbreId) return Promise.resolve({ code: 0 })
    return SERVICE.GETREQUEST(isOwn ? byCustom : byTimbreId(timbreId!), {}, { showLoading: false })
  })
  const load = () => video() && void languages.load()
  const voice = ({ timbreMaking, timbreId }: DigitalVideo) => `${timbreMaking} ${timbreId}`
  watch(() => video() && voice(video()!), load)
  onShow(load)
  return languages
}

/** What a video is spoken in, as its record says. */
export function spokenLanguage(video: DigitalVideo, offered: TimbreLanguage[]): number {
  const row = video.timbreMaking !== MakingType.own && offered.find(({ id }) => id === video.timbreLanguageId)
  const languageId = row ? row.languageId : video.languageId
  return !languageId || languageId === NOT_CHOSEN ? ENGLISH : languageId
}
