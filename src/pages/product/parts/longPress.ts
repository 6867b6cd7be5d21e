import { useTimers } from '@/common/js/timers'

const HOLD = 500

/** Hears of a finger that stays where it is for a moment. */
export function useLongPress(run: () => void) {
  const { after, stop } = useTimers()
  let isHeld = false
  return {
    begin(): void {
      isHeld = false
      stop()
      after(HOLD, () => {
        isHeld = true
        run()
      })
    },
    giveUp: () => stop(),
    end(event: TouchEvent): void {
      stop()
      // Letting go is no tap on what lies there.
      if (isHeld) event.preventDefault()
    },
  }
}
