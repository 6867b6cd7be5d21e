import { computed, ref } from 'vue'
import { usePolling } from '@/common/js/polling'
import { LiveCameraType, type LiveSession } from '@/types/live'
import { takeCamera } from './pcSuite'
import { isPcTaken } from './program'
import { isPushed, type Push } from './push'

/** Has the PC take the picture of a session's camera; where that is this phone's own, `push` sends it. */
export function useCameraFeed(push: Push) {
  let session: LiveSession | undefined
  const isSent = ref(false)
  const isTaken = ref(false)
  /** The PC has another live on air, whose camera it keeps. The next call tells it. */
  let isPutOff = false
  let feeding: Promise<boolean> | undefined

  /** Until the PC answers. */
  const asking = usePolling<void>({
    every: 2000,
    async ask(_, hasFailed) {
      isPutOff = session !== undefined && (await isPcTaken(session))
      if (isPutOff) return { code: 0 }
      const options = { live: session?.liveSessionNo, showErrMsg: !hasFailed }
      return (await takeCamera(session?.cameraType, options)) ? { code: 0 } : undefined
    },
    take() {
      isTaken.value = true
      return false
    },
  })

  async function feedOnce(next: LiveSession): Promise<boolean> {
    session = next
    const needsPush = next.cameraType === LiveCameraType.phone
    // The camera may have been lost since.
    if (needsPush) isSent.value = await isPushed(push)
    if (!isTaken.value || isPutOff) await asking.start()
    return isTaken.value && (isSent.value || !needsPush)
  }

  return {
    /** Answers whether a live can have the picture. What stands against that is told, and tried again by the next call. */
    feed: (next: LiveSession): Promise<boolean> =>
      (feeding ??= feedOnce(next).finally(() => (feeding = undefined))),
    /** Somebody has the picture, or knows whence to take it. */
    isBegun: computed(() => isSent.value || isTaken.value),
    /** The PC does not answer; it is asked again by itself. */
    isLost: computed(() => asking.failure.value !== undefined),
    /** The PC may no longer know of it: the next call begins anew, unless the PC is just being told. */
    forget() {
      if (!feeding) isSent.value = isTaken.value = false
    },
  }
}
