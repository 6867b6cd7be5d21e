import { onBeforeUnmount, type Ref } from 'vue'
import { useTimers } from '@/common/js/timers'

const REST = 500

/**
 * Does something once the member has rested for a moment after the last call of what this gives. Who touches anything but
 * this element, such as the button that starts the live, has finished here: then it is done first.
 */
export function useRest(element: Readonly<Ref<HTMLElement | null>>, act: () => void): () => void {
  const timers = useTimers()
  let isAwaited = false

  function end() {
    if (!isAwaited) return
    isAwaited = false
    timers.stop()
    act()
  }
  const heed = ({ target }: PointerEvent) => element.value?.contains(target as Node) || end()

  addEventListener('pointerdown', heed, true)
  onBeforeUnmount(() => {
    removeEventListener('pointerdown', heed, true)
    end()
  })
  return () => {
    isAwaited = true
    timers.stop()
    timers.after(REST, end)
  }
}
