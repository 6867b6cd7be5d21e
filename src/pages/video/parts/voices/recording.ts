import { watch } from 'vue'

/**
 * Tells the page of a voice that its record has another recording of the member's, which takes the place of what was chosen
 * there before. Who gives up the recording keeps that choice.
 */
export function onRecording(draft: { data?: { timbreMakingSource?: string } }, take: () => void): void {
  watch(
    () => draft.data && (draft.data.timbreMakingSource ?? ''),
    (recording, before) => {
      if (recording && before !== undefined) take()
    },
  )
}
