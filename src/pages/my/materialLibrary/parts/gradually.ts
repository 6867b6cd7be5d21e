import { computed, onUnmounted, ref, watch } from 'vue'

const ROWS_PER_FRAME = 2

/** Lets a growing list be drawn a few rows a frame: a page of cards at once holds up the scrolling on a slow phone. */
export function useGradually<Row>(rows: () => readonly Row[]) {
  const drawn = ref(0)
  let frame = 0

  function grow() {
    drawn.value = Math.min(drawn.value + ROWS_PER_FRAME, rows().length)
    if (drawn.value < rows().length) frame = requestAnimationFrame(grow)
  }

  watch(
    () => rows().length,
    () => {
      cancelAnimationFrame(frame)
      grow()
    },
  )
  onUnmounted(() => cancelAnimationFrame(frame))
  return computed(() => rows().slice(0, drawn.value))
}
