import { relaunch } from '@/platform/pages'
import { useTimers } from './timers'
import { showToast } from './util'

/** Ends a page that signs nobody in: the good news, then the sign-in page alone. */
export function useSignInAgain(delay = 1000) {
  const { after } = useTimers()
  return (news: string) => {
    showToast(news)
    return new Promise<void>((resolve) => {
      after(delay, () => {
        relaunch('pages/common/login/index')
        resolve()
      })
    })
  }
}
