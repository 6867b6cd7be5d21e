import type { MatrixTaskShot } from '@/types/learningMatrix'

/**
 * Whether the lips of a shot follow the new voice. 1 is on, as in all other switches of the server, which alone can
 * confirm it.
 */
export const isLipSynced = ({ startAiPeople }: MatrixTaskShot) => Number(startAiPeople) === 1
export const lipSync = (isOn: boolean) => ({ startAiPeople: isOn ? 1 : 0 })
