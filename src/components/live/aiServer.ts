import { getDeviceWebUrl } from '@/common/js/util/live'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { DeviceOptions } from '@/config/service/devices'
import { getLiveFindDevice } from '@/config/session'
import { sleep } from '@/platform/sleep'
import type { DeviceLiveStatus, DeviceReply } from '@/types/liveDevice'
import { isAnothersLive, machinesOf } from './lives'
import { SETTLES_AFTER } from './pcSuite'

export interface LiveDeviceOptions extends DeviceOptions {
  /** The number of a session: the machine that has it on air is asked, whichever is linked by now. */
  live?: string
}

/** Where the chosen AI live server is, or the one that has this `live`; '' when there is none. */
export const aiServerUrl = (live?: string) =>
  getDeviceWebUrl(machinesOf(live)?.aiServer ?? getLiveFindDevice())

/**
 * Where a file of that server lies. It may name itself by an address that phones can't reach: nothing but the path from `folder`
 * on follows its own, whose host another text could change.
 */
export function aiServerFile(named: string, folder = ''): string {
  const path = named.slice(Math.max(named.indexOf(folder), 0))
  return `${aiServerUrl()}/${path.replace(/^\/+/, '')}`
}

/** Asks the chosen AI live server, or the one that has a `live`. The member is told when it does not answer. */
export const askAiServer = <Reply = DeviceReply>(
  path: string,
  body?: object,
  { live, ...options }: LiveDeviceOptions = {},
) => SERVICE.POSTREQUESTDEVICE<Reply>(aiServerUrl(live) + path, body, options)

/** Whether a live runs on an AI live server: its `status` is set. */
export const loadDeviceLiveStatus = (url = aiServerUrl(), options?: DeviceOptions) =>
  SERVICE.GETREQUESTDEVICE<DeviceLiveStatus>(url + API.live.device.liveStatus, {}, options)

/**
 * The same for who asks again and again: it is silent about a lost answer, and on the local network one comes at once or not
 * at all. A server that fails tells nothing of its live.
 */
export const watchDeviceLiveStatus = (url: string) =>
  loadDeviceLiveStatus(url, { showErrMsg: false, timeout: 3000, mustWork: true })

/** Whether the AI live server there has this very live, as far as the API server knows. */
export const hasLive = async (liveSessionNo: string, url: string): Promise<boolean> =>
  Boolean((await watchDeviceLiveStatus(url))?.status) && !(await isAnothersLive(liveSessionNo))

/** Nobody begins another live within this time. Who has not asked for longer may hear of the next one. */
export const GAP = 8000

/**
 * Asks whether a live is on air whose start has most likely failed. A yes counts when it stays: the AI live server may just have
 * begun another phone's, of which the API server is still to hear.
 */
export async function isLateStart<Answer>(isOn: () => Promise<Answer>): Promise<Answer> {
  const first = await isOn()
  if (!first) return first
  await sleep(SETTLES_AFTER)
  return isOn()
}

/** How often, and after which pauses, a start without an answer is looked for once its page was left. */
const LOOKS = 12
const BEFORE_EACH = 5000

/** Whether a start without an answer works late, as far as it `isWanted` so long. */
export async function worksLate(
  liveSessionNo: string,
  url: string,
  isWanted: () => boolean,
): Promise<boolean> {
  for (let looks = 0; looks < LOOKS; looks++) {
    await sleep(BEFORE_EACH)
    if (!isWanted()) return false
    if (await hasLive(liveSessionNo, url)) return true
  }
  return false
}
