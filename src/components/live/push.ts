import { showToast } from '@/common/js/util'

/** Of a `LivePusher`, which may be gone. */
export type Push = () => Promise<void> | undefined

/** Whether the camera's picture goes where it should; the member is told why it does not. */
export async function isPushed(push: Push): Promise<boolean> {
  try {
    await push()
    return true
  } catch (error) {
    showToast((error as { errMsg: string }).errMsg)
    return false
  }
}

/** Pushes until it has worked once. Who asks meanwhile waits for the same answer. */
export function createPush(push: Push) {
  let pushing: Promise<boolean> | undefined
  return {
    async feed(): Promise<boolean> {
      const mine = (pushing ??= isPushed(push))
      const isFed = await mine
      if (!isFed && pushing === mine) pushing = undefined
      return isFed
    },
    /** Nobody has the picture any more: the next call begins anew. */
    forget() {
      pushing = undefined
    },
  }
}
