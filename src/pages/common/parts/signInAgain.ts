import { showToast } from '@/common/js/util'
import { leadToSignIn } from '@/config/service/reply'
import { getToken } from '@/config/session'
import { onBack, useNavigation } from '@/platform/pages'
import { sleep } from '@/platform/sleep'

/** Ends a page that signs nobody in: the good news, then the sign-in page alone. */
export function useSignInAgain(delay = 1000) {
  const { relaunch } = useNavigation()
  let isEnding = false
  // A back meanwhile would lead to pages of the session that has ended.
  onBack(() => isEnding)

  return async (news: string) => {
    isEnding = true
    showToast(news)
    const token = getToken()
    // Not a timer of the page: the session of a member who left it before the answer came is over all the same.
    await sleep(delay)
    if (!relaunch('pages/common/login/index')) leadToSignIn(token)
  }
}
