import { LANMSG } from '@/app/store'
import { getDeviceUrl, showToast } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { setLiveBindDevice, setLiveFindDevice } from '@/config/session'
import { loading } from '@/platform/notice'
import { isOnTop, useNavigation, usePage } from '@/platform/pages'
import { scanCode } from '@/platform/scanCode'
import { device } from '@/platform/system'
import { DeviceReplyCode, type DeviceReply, type BoundPcV1, type LiveFindDevice } from '@/types/liveDevice'
import { isFoundByCode, outsidePc } from './builtInServers'
import { readPcCode, readServerCode } from './deviceCodes'
import { v1PcOf } from './records'
import { settled } from './settled'

/** How long devices take that are linked here. */
export const SETTLES_IN = 3000

/** The PC beside the AI live server on the internet, which nobody can scan; nothing when it does not answer. */
export async function askOutsidePc(): Promise<BoundPcV1 | undefined> {
  const pc = outsidePc()
  const address = getDeviceUrl(pc) + API.live.device.pcDeviceId
  const reply = await SERVICE.GETREQUESTDEVICE<DeviceReply<string>>(address)
  if (reply?.code === DeviceReplyCode.done) return { ...pc, liveDeviceId: reply.data }
  if (reply) showToast(reply.msg || LANMSG.connectFail)
}

/** Links the devices on the API server, and keeps them on the phone. Answers whether they are. */
export async function bindDevices(link: BoundPcV1): Promise<boolean> {
  const binding = SERVICE.POSTREQUEST(API.live.control.bindLiveDevice, link, { showLoading: false })
  const reply = await loading.during(binding, LANMSG.live.scanPcPageBinding)
  if (reply?.code !== 0) return false
  setLiveBindDevice(link)
  showToast(LANMSG.bindOk)
  await loading.during(settled())
  return true
}

/** Lets the member scan the code of a PC, once the live that this phone took part in has been left. */
export function usePcScan() {
  const page = usePage()
  return async (): Promise<BoundPcV1 | undefined> => {
    const { id: deviceId } = await device()
    const left = await SERVICE.POSTREQUEST(API.live.live.exitLive, { deviceId, actionType: 2 })
    // The camera would open over another page.
    if (!left || !isOnTop(page)) return
    const text = await scanCode()
    if (text === undefined) return
    const code = readPcCode(text)
    if (code) return v1PcOf(code)
    showToast(LANMSG.live.V2ScanPageQrError)
  }
}

/** Keeps the AI live server that the member has chosen, and goes on to the account that goes live. */
export function useServerChoice() {
  const page = usePage()
  const { open } = useNavigation()
  return async (server: LiveFindDevice): Promise<void> => {
    const chosen = isFoundByCode(server) ? await withScannedAddress(server) : server
    if (!chosen) return
    await loading.during(settled(SETTLES_IN), LANMSG.live.associationFindPageConnecting)
    // Who has left meanwhile keeps the server of before.
    if (!isOnTop(page)) return
    setLiveFindDevice(chosen)
    open('pages/control/channel', { t: page.query.t })
  }
}

async function withScannedAddress(server: LiveFindDevice): Promise<LiveFindDevice | undefined> {
  const text = await scanCode()
  if (text === undefined) return
  const ip = readServerCode(text)
  if (ip) return { ...server, ip }
  showToast(LANMSG.live.channelScanCodeTips)
}
