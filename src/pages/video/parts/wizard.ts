import { getStorageValue, setStorageValue } from '@/platform/storage'
import { VideoSource, VideoStatus, type DigitalVideo } from '@/types/video'

// The steps of a digital video, which `WizardSteps` shows.

/** What a save adds to tell how far the record is. Going back to an earlier step takes nothing away. */
export function raisedStep(record: { step?: number } | undefined, step: number): { step?: number } {
  return (record?.step ?? 0) < step ? { step } : {}
}

/** A video of the wizard is made as it was paid for, and not changed any more. One by AI can be dubbed then. */
export const isPaidFor = ({ status, videoSource }: DigitalVideo): boolean =>
  (videoSource ?? 0) < VideoSource.generation &&
  (status === VideoStatus.generating || status === VideoStatus.generated)

/** Where the language step leads to, as the step before it has decided. */
export const AfterLanguage = { script: 0, materials: 1 } as const

const JUMP = 'jump'
export const setAfterLanguage = (next: (typeof AfterLanguage)[keyof typeof AfterLanguage]) =>
  setStorageValue(JUMP, next)
export const getAfterLanguage = () => getStorageValue(JUMP)
