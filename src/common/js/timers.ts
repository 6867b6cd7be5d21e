import { onUnmounted } from 'vue'

/** Timers that end with the component that started them; one that is gone starts none any more. */
export function useTimers() {
  const running = new Set<ReturnType<typeof setTimeout>>()
  let isGone = false

  function stop(timer?: ReturnType<typeof setTimeout>): void {
    for (const id of timer === undefined ? [...running] : [timer]) {
      clearTimeout(id)
      running.delete(id)
    }
  }
  onUnmounted(() => {
    isGone = true
    stop()
  })

  /** An answer of the server can arrive, and start a timer, after its page was left. */
  function keep(timer: ReturnType<typeof setTimeout>) {
    if (isGone) clearTimeout(timer)
    else running.add(timer)
    return timer
  }

  return {
    after(ms: number, run: () => void) {
      const timer = setTimeout(() => {
        running.delete(timer)
        run()
      }, ms)
      return keep(timer)
    },
    every(ms: number, run: () => void) {
      return keep(setInterval(run, ms))
    },
    /** Stops one timer, or all of them. */
    stop,
  }
}
