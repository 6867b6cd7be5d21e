import { onBack, relaunch } from '@/platform/pages'
import { showToast } from './util'

/** Ends a page that signs nobody in: the good news, then the sign-in page alone. */
export function useSignInAgain(delay = 1000) {
  let isEnding = false
  // A back meanwhile would lead to pages of the session that has ended.
  onBack(() => isEnding)

  return (news: string) => {
    isEnding = true
    showToast(news)
    return new Promise<void>((resolve) => {
      // Not a timer of the page: a member who left it before the answer came is signed out all the same.
      setTimeout(() => {
        relaunch('pages/common/login/index')
        resolve()
      }, delay)
    })
  }
}
