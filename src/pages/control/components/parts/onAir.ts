import { LANMSG } from '@/app/store'
import { inPlace } from '@/common/js/loaded'
import { showToast } from '@/common/js/util'
import { aiServerUrl, loadDeviceLiveStatus, watchDeviceLiveStatus } from '@/components/live/aiServer'
import { isAnothersLive, isOnAir, isOnAirElsewhere, machinesOf, statusOf } from '@/components/live/lives'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { LiveStatus, type LiveSession } from '@/types/live'

const loadSession = (liveSessionNo: string) =>
  SERVICE.GETREQUEST<LiveSession>(API.live.control.sessionInfo(liveSessionNo), {}, inPlace(false))

/** Whether the API server says so of this very session. */
export const isKnownOnAir = async (liveSessionNo: string) => isOnAir((await loadSession(liveSessionNo))?.data)

/**
 * Why a session can't begin on the AI live server, which would take a second live without a word; '' when it can. A PC refuses
 * that itself. An earlier start of this very session may have worked.
 */
export async function whyNoChannel(liveSessionNo: string): Promise<string> {
  const server = await loadDeviceLiveStatus()
  if (!server) return LANMSG.connectFail
  if (!server.status || (machinesOf(liveSessionNo) && !(await isAnothersLive(liveSessionNo)))) return ''
  showToast(LANMSG.components.playAlertLiveStatusTips)
  return LANMSG.components.playAlertLiveStatusTips
}

/** Asks the AI live server that has a live; nobody where it is not known which one that is. */
export const watchLive = (liveSessionNo: string) =>
  machinesOf(liveSessionNo)?.aiServer && watchDeviceLiveStatus(aiServerUrl(liveSessionNo))

/** What a PC has said last of a live: that it is `over` where it has ended it, or has refused to. */
export type PcWord = 'begun' | 'over' | undefined

/** Whether the API server takes a session for on air, or has yet to hear that the PC has begun it. */
export const mayBeOnAir = (session: LiveSession | undefined, pcSaid: PcWord) =>
  isOnAir(session) || (pcSaid === 'begun' && statusOf(session) !== LiveStatus.ended)

/**
 * Whether the API server takes a session for on air that is over: the PC that it names has said so, and the linked AI live server
 * has no live either.
 */
export const isEndUnheard = async (session: LiveSession, pcSaid: PcWord) =>
  pcSaid === 'over' && !isOnAirElsewhere(session) && !(await watchDeviceLiveStatus(aiServerUrl()))?.status

/**
 * Whether a session is on air. Its AI live server knows best; while that is silent the API server's yes counts, which it may
 * have from a phone alone. For a no the AI live server needs the word of the API server or of the PC. Nothing in all other
 * cases, as where the PC has begun a live that neither has heard of yet.
 */
export async function loadIsOn(
  liveSessionNo: string,
  pcSaid: PcWord,
  asked = watchLive(liveSessionNo),
): Promise<boolean | undefined> {
  const [session, server] = await Promise.all([loadSession(liveSessionNo), asked])
  const isKnown = isOnAir(session?.data)
  if (server?.status && (isKnown || !(await isAnothersLive(liveSessionNo)))) return true
  if (session?.code !== 0) return undefined
  if (!asked) return isKnown && !(await isEndUnheard(session.data!, pcSaid))
  if (!server) return isKnown || undefined
  return pcSaid !== 'over' && mayBeOnAir(session.data, pcSaid) ? undefined : false
}
