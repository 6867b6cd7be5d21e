import { getDeviceWebUrl } from '@/common/js/util/live'
import { SERVICE } from '@/config/service'
import type { DeviceOptions } from '@/config/service/devices'
import { getLiveFindDevice } from '@/config/session'
import type { DeviceReply } from '@/types/liveDevice'

/** Where the chosen AI live server is; '' when there is none. */
export const aiServerUrl = () => getDeviceWebUrl(getLiveFindDevice())

/** Asks the chosen AI live server. The member is told when it does not answer. */
export const askAiServer = <Reply = DeviceReply>(path: string, body?: object, options?: DeviceOptions) =>
  SERVICE.POSTREQUESTDEVICE<Reply>(aiServerUrl() + path, body, options)
