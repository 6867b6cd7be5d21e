import { useTimers } from '@/common/js/timers'

const HOLD = 500
/** Pixels; no finger lies quite still, and iPhones tell of each one. */
const SLOP = 10

/** Hears of a finger that stays where it is for a moment. */
export function useLongPress(run: () => void) {
  const { after, stop } = useTimers()
  let from: Touch | undefined
  let isHeld = false
  return {
    begin({ touches }: TouchEvent): void {
      from = touches[0]
      isHeld = false
      stop()
      after(HOLD, () => {
        isHeld = true
        run()
      })
    },
    move({ touches }: TouchEvent): void {
      const [to] = touches
      if (from && to && Math.hypot(to.clientX - from.clientX, to.clientY - from.clientY) > SLOP) stop()
    },
    giveUp: () => stop(),
    end(event: TouchEvent): void {
      stop()
      // Letting go is no tap on what lies there.
      if (isHeld) event.preventDefault()
    },
  }
}
