import type { MatrixTaskShot } from '@/types/learningMatrix'
import type { LineTexts } from '../../parts/shots/lines'

// What both pages change in a shot: the one on which the member reworks it, and the one that redraws its pictures.

/**
 * Whether the lips of a shot follow the new voice. 1 is on, as in all other switches of the server, which alone can
 * confirm it.
 */
export const isLipSynced = ({ startAiPeople }: MatrixTaskShot) => Number(startAiPeople) === 1
export const lipSync = (isOn: boolean) => ({ startAiPeople: isOn ? 1 : 0 })

/** Takes what is said in it for the account at this place; an empty text changes nothing. */
export function setLine(shot: MatrixTaskShot | undefined, place: number, texts: Partial<LineTexts>): void {
  const line = shot?.matrixTaskShotTextList?.[place]
  if (!line) return
  line.userTranslateText = texts.userTranslateText || line.userTranslateText
  line.userAiTranslateText = texts.userAiTranslateText || line.userAiTranslateText
}
