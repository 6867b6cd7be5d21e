import { showToast } from '@/common/js/util'
import { LiveCameraType, type LiveSession } from '@/types/live'
import { takeCamera } from './pcSuite'

/** Has the PC take the picture of a session's camera; where that is this phone's own, `push` sends it. */
export function createCameraFeed(push: () => Promise<void> | undefined) {
  let isFed = false
  let feeding: Promise<boolean> | undefined

  async function isPushed(): Promise<boolean> {
    try {
      await push()
      return true
    } catch (error) {
      showToast((error as { errMsg: string }).errMsg)
      return false
    }
  }

  async function feedOnce({ cameraType }: LiveSession): Promise<boolean> {
    const isSent = cameraType !== LiveCameraType.phone || (await isPushed())
    const isTaken = await takeCamera(cameraType)
    return (isFed = isSent && isTaken)
  }

  return {
    /** Answers whether a live can have the picture. What stands against that is told, and tried again by the next call. */
    async feed(session: LiveSession): Promise<boolean> {
      return isFed || (feeding ??= feedOnce(session).finally(() => (feeding = undefined)))
    },
    /** The PC may no longer know of it: the next call begins anew. */
    forget() {
      isFed = false
    },
  }
}
