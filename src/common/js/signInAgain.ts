import { onBack, relaunch } from '@/platform/pages'
import { useTimers } from './timers'
import { showToast } from './util'

/** Ends a page that signs nobody in: the good news, then the sign-in page alone. */
export function useSignInAgain(delay = 1000) {
  const { after } = useTimers()
  let isEnding = false
  // A back meanwhile would lead to pages of the session that has ended.
  onBack(() => isEnding)

  return (news: string) => {
    isEnding = true
    showToast(news)
    return new Promise<void>((resolve) => {
      after(delay, () => {
        relaunch('pages/common/login/index')
        resolve()
      })
    })
  }
}
