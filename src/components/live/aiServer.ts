import { getDeviceWebUrl } from '@/common/js/util/live'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { DeviceOptions } from '@/config/service/devices'
import { getLiveFindDevice } from '@/config/session'
import type { DeviceLiveStatus, DeviceReply } from '@/types/liveDevice'

/** Where the chosen AI live server is; '' when there is none. */
export const aiServerUrl = () => getDeviceWebUrl(getLiveFindDevice())

/**
 * Where a file of that server lies. It may name itself by an address that phones can't reach: nothing but the path from `folder`
 * on follows its own, whose host another text could change.
 */
export function aiServerFile(named: string, folder = ''): string {
  const path = named.slice(Math.max(named.indexOf(folder), 0))
  return `${aiServerUrl()}/${path.replace(/^\/+/, '')}`
}

/** Asks the chosen AI live server. The member is told when it does not answer. */
export const askAiServer = <Reply = DeviceReply>(path: string, body?: object, options?: DeviceOptions) =>
  SERVICE.POSTREQUESTDEVICE<Reply>(aiServerUrl() + path, body, options)

/** Whether a live runs on an AI live server: its `status` is set. */
export const loadDeviceLiveStatus = (url = aiServerUrl(), options?: DeviceOptions) =>
  SERVICE.GETREQUESTDEVICE<DeviceLiveStatus>(url + API.live.device.liveStatus, {}, options)

/**
 * The same for who asks again and again: it is silent about a lost answer, and on the local network one comes at once or not
 * at all.
 */
export const watchDeviceLiveStatus = (url?: string) =>
  loadDeviceLiveStatus(url, { showErrMsg: false, timeout: 3000 })
