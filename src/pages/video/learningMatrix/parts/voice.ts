import type { MatrixTask } from '@/types/learningMatrix'
import { MakingType } from '@/types/video'

/** A task speaks with the member's own recording only once it has one. */
export const hasOwnVoice = (task?: MatrixTask): boolean =>
  task?.timbreMaking === MakingType.own && !!task.timbreMakingSource

/** The voice of the library that it speaks with. Tasks from before could have several, of which none is the chosen one. */
export const libraryVoiceOf = (task?: MatrixTask): number | undefined =>
  hasOwnVoice(task) ? undefined : Number(task?.timbreIds) || undefined
