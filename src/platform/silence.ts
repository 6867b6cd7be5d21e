import { networkTimeout } from './http'

/**
 * Ends a transfer of which nothing moves for a minute. Meanwhile the app may be in the background, where phones hold
 * what it sends or break it off: the time rests there.
 */
export function watchSilence(giveUp: () => void) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const watching = {
    /** The app was in the background, which can be the reason why the transfer has failed. */
    wasHidden: false,
    /** Something of it has moved. */
    heard() {
      clearTimeout(timer)
      if (document.hidden) watching.wasHidden = true
      else timer = setTimeout(giveUp, networkTimeout)
    },
    end() {
      clearTimeout(timer)
      document.removeEventListener('visibilitychange', watching.heard)
    },
  }
  document.addEventListener('visibilitychange', watching.heard)
  watching.heard()
  return watching
}

/** Resolves once the app is in front again. */
export function untilInFront(): Promise<void> {
  return new Promise((resolve) => {
    const look = () => {
      if (document.hidden) return
      document.removeEventListener('visibilitychange', look)
      resolve()
    }
    document.addEventListener('visibilitychange', look)
    look()
  })
}
