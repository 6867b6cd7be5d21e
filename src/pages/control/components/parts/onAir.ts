import { inPlace } from '@/common/js/loaded'
import { watchDeviceLiveStatus } from '@/components/live/aiServer'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { LiveStatus, type LiveSession } from '@/types/live'

export const isOnAir = (session: LiveSession | undefined) => String(session?.liveStatus) === LiveStatus.live

const loadSession = (liveSessionNo: string) =>
  SERVICE.GETREQUEST<LiveSession>(API.live.control.sessionInfo(liveSessionNo), {}, inPlace(false))

/** Whether the API server says so of this very session. */
export const isKnownOnAir = async (liveSessionNo: string) => isOnAir((await loadSession(liveSessionNo))?.data)

/**
 * Whether a session is on air: it is while either the API server or the AI live server says so. Nothing while one of them
 * does not answer and the other doesn't know of it.
 */
export async function loadIsOn(
  liveSessionNo: string,
  asked = watchDeviceLiveStatus(),
): Promise<boolean | undefined> {
  const [session, server] = await Promise.all([loadSession(liveSessionNo), asked])
  if (isOnAir(session?.data) || server?.status) return true
  return session?.code === 0 && server ? false : undefined
}
