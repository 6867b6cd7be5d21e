import { MakingType, type DigitalVideo } from '@/types/video'

/** The fields of a record that tell its voice, together: some of them can be left over from an earlier choice. */
export type SavedVoice = Pick<
  DigitalVideo,
  'timbreMaking' | 'timbreMakingSource' | 'timbreName' | 'timbreType' | 'timbreId'
>

/** The same of a voice that the member has just made. */
export type OwnVoiceFields = Required<Pick<SavedVoice, 'timbreMaking' | 'timbreMakingSource' | 'timbreName'>>

/** The voice that a record has, as a save tells it; nothing for a record without one. */
export function voiceOf(record: SavedVoice): SavedVoice | undefined {
  const { timbreMaking, timbreMakingSource, timbreName, timbreType, timbreId } = record
  if (timbreMaking === MakingType.own && timbreMakingSource)
    return { timbreMaking, timbreMakingSource, timbreName }
  if (timbreId) return { timbreMaking: MakingType.library, timbreType, timbreId }
}
