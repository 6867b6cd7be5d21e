import { onMounted, watch, type Ref, type WatchSource } from 'vue'

/**
 * In a row that scrolls sideways, brings what matches `selector` into sight with its neighbours on both sides: at the
 * beginning, and after each of `changes`.
 */
export function useInSight(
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
