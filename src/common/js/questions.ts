import { LANMSG } from '@/app/store'
import { askFaceResult, checkAuthImage } from '@/common/js/util'
import { getVerifyStatus } from '@/config/session'
import { systemText } from '@/platform/locale'
import { loading } from '@/platform/notice'
import {
  back as goBack,
  currentAsk,
  onBack,
  onClose,
  quit,
  useAsk,
  useNavigation,
  useWayBack,
  type QuestionText,
} from '@/platform/pages'
import { pageOf } from '@/platform/pages/left'
import { sleep } from '@/platform/sleep'

// Questions that many pages ask. Each is taken while its page is set up, and asked by calling what it gives.

/** In ms. Who is not verified is asked to be, and need not wait long for that. */
const VERIFIED_BY_NOW = 3000

/** The phone hears of a check only while its result is waited for, and never of one that was begun on another phone. */
async function hasVerifiedName(): Promise<boolean> {
  if (getVerifyStatus() === 0) return true
  const asking = askFaceResult({ showLoading: false, showError: false, showNoAnswer: false })
  await loading.during(Promise.race([asking, sleep(VERIFIED_BY_NOW)]))
  return getVerifyStatus() === 0
}

/**
 * Answers whether the member's real name is verified, and offers to verify it where it is not. A page for verified
 * members is left after a no: `if (!(await isVerified())) back()` of `useNavigation`, which does nothing while the page
 * that verifies lies on top.
 */
export function useAuthentication() {
  const ask = useAsk()
  const { open } = useNavigation()
  return async (): Promise<boolean> => {
    if (await hasVerifiedName()) return true
    const picture = 'static/common/tips-img.png'
    if (await ask({ picture, content: LANMSG.toAuthContent, confirmText: LANMSG.toAuth }))
      open('pages/common/auth/index')
    return false
  }
}

/** Sends a member without portrait authorization to the page that records it. */
export function useFaceAuth() {
  const ask = useAsk()
  const { open } = useNavigation()
  return async (): Promise<void> => {
    if (await ask({ content: LANMSG.toFaceAuthContent, confirmText: LANMSG.toFaceAuthBtn }))
      open('pages/common/face/index')
  }
}

/** Answers whether the member may give things a face or voice of the own, and offers to authorize it where not. */
export function usePortraitCheck() {
  const askForFace = useFaceAuth()
  return async (): Promise<boolean> => {
    const isAuthorized = await loading.during(checkAuthImage())
    if (isAuthorized === false) await askForFace()
    return isAuthorized === true
  }
}

const returnText = (): QuestionText => {
  const { exitContentInfo, exitConfirmText, exitCancelText } = LANMSG.components
  return { content: exitContentInfo, confirmText: exitConfirmText, cancelText: exitCancelText }
}

/**
 * Asks what becomes of a draft before its page is left, in these words or the usual ones. Nothing means that the member
 * stays.
 */
export function useReturn(text = returnText) {
  const ask = useAsk()
  return async (): Promise<'save' | 'drop' | undefined> => {
    const isSaved = await ask(text())
    if (isSaved === undefined) return
    return isSaved ? 'save' : 'drop'
  }
}

/** Asks the same where there are changes, which `save` stores. Answers whether the page can be left. */
export function useMayLeave(
  isChanged: () => boolean,
  save: () => boolean | Promise<boolean>,
  text?: () => QuestionText,
) {
  const ask = useReturn(text)
  return async (): Promise<boolean> => {
    const answer = isChanged() ? await ask() : 'drop'
    return answer === 'drop' || (answer === 'save' && (await save()))
  }
}

/** The same for a page, or a drawer that is open: a notification that leads away from there asks too. */
export function useMayLeavePage(...[isChanged, save, text]: Parameters<typeof useMayLeave>) {
  const mayLeave = useMayLeave(isChanged, save, text)
  onClose(() => (isChanged() ? mayLeave : undefined))
  return mayLeave
}

/** Asks before a page with changes is gone back from. Gives the way to go back without the question. */
export function useSaveOnReturn(
  isChanged: () => boolean,
  save: () => boolean | Promise<boolean>,
  text?: () => QuestionText,
): () => void {
  const mayLeave = useMayLeavePage(isChanged, save, text)
  const { leave: goBack } = useNavigation()
  let isLeaving = false

  function leave() {
    isLeaving = true
    goBack()
    isLeaving = false
  }

  onBack(() => {
    if (isLeaving || !isChanged()) return false
    void mayLeave().then((may) => may && leave())
    return true
  })
  return leave
}

/** Before something is left that was recorded here and not stored yet. */
export const recordingText = (): QuestionText => ({
  content: systemText('recordingLost'),
  confirmText: LANMSG.components.exitCancelText,
  danger: true,
})

/**
 * Gives the question about what would be lost with the page, and that no draft could keep. A notification that leads away from
 * it asks too.
 */
export function useMayLose(isAtStake: () => boolean | undefined, text = recordingText) {
  const ask = useAsk()
  const mayLose = async () => (await ask(text())) === true
  onClose(() => (isAtStake() ? mayLose : undefined))
  return mayLose
}

/** Asks before the member leaves something recorded here that nobody else has. Gives the way back for the page's bar. */
export function useRecordingAtStake(isAtStake: () => boolean | undefined): () => void {
  const mayLose = useMayLose(isAtStake)
  const { back } = useNavigation()
  return useWayBack(async () => {
    if (!isAtStake() || (await mayLose())) back()
  })
}

/** The same while something is stored that may be `isOnlyHere`, and that its page does not keep; `signal` tells its end. */
export function whileAtStake<T>(
  storing: Promise<T>,
  { isOnlyHere, signal }: { isOnlyHere?: boolean; signal?: AbortSignal },
): Promise<T> {
  if (!isOnlyHere) return storing
  const hooks = pageOf(signal)?.hooks
  const ask = currentAsk(signal)
  const mayLeave = async () => (await ask(recordingText(), storing)) === true
  const tell = () => mayLeave

  function release() {
    hooks?.back.delete(hold)
    hooks?.close.delete(tell)
  }

  function hold(): boolean {
    void mayLeave().then((isSure) => {
      if (!isSure) return
      release()
      // Beneath a tab there is no page.
      if (!goBack()) quit()
    })
    return true
  }

  hooks?.back.add(hold)
  hooks?.close.add(tell)
  return storing.finally(release)
}
