import { watch } from 'vue'

/**
 * Tells a page that its record has another recording of the member's, which takes the place of the voice that was chosen there
 * before.
 */
export function onRecording(draft: { data?: { timbreMakingSource?: string } }, take: () => void): void {
  watch(
    () => draft.data && (draft.data.timbreMakingSource ?? ''),
    (recording, before) => {
      if (recording && before !== undefined) take()
    },
  )
}
