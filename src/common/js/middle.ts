import { onMounted, watch, type Ref, type WatchSource } from 'vue'

/**
 * In a row that scrolls sideways, brings what matches `selector` to the middle with its neighbours on both sides: at the
 * beginning, and each time one of `changes` does.
 */
export function useMiddle(
  row: Readonly<Ref<HTMLElement | null>>,
  selector: string,
  changes: WatchSource[],
): void {
  function show() {
    const item = row.value?.querySelector<HTMLElement>(selector)
    if (row.value && item)
      row.value.scrollLeft = item.offsetLeft - (row.value.clientWidth - item.offsetWidth) / 2
  }
  onMounted(show)
  watch(changes, show, { flush: 'post' })
}
