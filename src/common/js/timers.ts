import { onUnmounted } from 'vue'

/** Timers that end with the component that started them. */
export function useTimers() {
  const running = new Set<ReturnType<typeof setTimeout>>()

  function stop(timer?: ReturnType<typeof setTimeout>): void {
    for (const id of timer === undefined ? [...running] : [timer]) {
      clearTimeout(id)
      running.delete(id)
    }
  }
  onUnmounted(() => stop())

  return {
    after(ms: number, run: () => void) {
      const timer = setTimeout(() => {
        running.delete(timer)
        run()
      }, ms)
      running.add(timer)
      return timer
    },
    every(ms: number, run: () => void) {
      const timer = setInterval(run, ms)
      running.add(timer)
      return timer
    },
    /** Stops one timer, or all of them. */
    stop,
  }
}
