import { MakingType, type AigcTask } from '../src/types/video'
import { trackUrl } from './routes/decorations'
import { allVoices } from './routes/voices'
import { tracks } from './seed/decorations'
import { languages } from './seed/languages'
import type { DevMember } from './seed/members'
import { inLanguageOf } from './seed/text'
import type { DevVideo } from './seed/videos'
import type { World } from './world'

/** What a dubbed video shows of the voice, the language and the music that its record names by their ids. */
export function dubbingOf(record: DevVideo['record'], member: DevMember, world: World): Partial<AigcTask> {
  const voice = allVoices(member, world).find(({ timbreId }) => timbreId === record.timbreId)
  const language = Object.values(languages).find(({ id }) => id === record.languageId)
  const languageName = language && inLanguageOf(member, language.name)
  const track = tracks.find(({ id }) => id === record.bgMusicId)
  return {
    ...(voice &&
      record.timbreMaking !== MakingType.own && {
        timbreName: voice.timbreName,
        // It speaks once it has spoken the lines.
        timbreMakingSource: record.mixingGeneratorTime && voice.demoAudio,
      }),
    ...(languageName && { languageName, videoLanguage: languageName }),
    bgMusic: track && trackUrl(track.media, world),
  }
}
