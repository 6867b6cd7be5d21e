import { onUnmounted, reactive, watch, type ShallowRef } from 'vue'

/** How large an element is drawn, in pixels, whenever that changes; 0 by 0 while it is not. */
export function useBoxSize(element: Readonly<ShallowRef<HTMLElement | null>>): {
  width: number
  height: number
} {
  const size = reactive({ width: 0, height: 0 })
  const observer = new ResizeObserver(measure)

  function measure() {
    size.width = element.value?.clientWidth ?? 0
    size.height = element.value?.clientHeight ?? 0
  }
  watch(
    element,
    (now) => {
      observer.disconnect()
      if (now) observer.observe(now)
      measure()
    },
    { flush: 'post' },
  )
  onUnmounted(() => observer.disconnect())
  return size
}
