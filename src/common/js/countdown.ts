import { reactive } from 'vue'
import { useTimers } from './timers'

const SECONDS = 60

/** Until a verification code may be asked for again. */
export function useCountdown() {
  const { every, stop } = useTimers()
  const countdown = reactive({
    isRunning: false,
    /** Seconds, once the first one has passed; 0 at the end. */
    left: 0,
    hasEnded: false,
    start() {
      stop()
      countdown.isRunning = true
      // Timers rest while the member reads the code in another app, so the clock counts.
      const end = Date.now() + SECONDS * 1000
      every(1000, () => {
        countdown.left = Math.max(0, Math.round((end - Date.now()) / 1000))
        if (countdown.left) return
        stop()
        countdown.isRunning = false
        countdown.hasEnded = true
      })
    },
  })
  return countdown
}
