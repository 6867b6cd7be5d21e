import { LANMSG } from '@/app/store'
import { inPlace } from '@/common/js/loaded'
import { useOnce } from '@/common/js/once'
import { useUnsaved } from '@/common/js/unsaved'
import { newSessionNo, sessionStreams, showToast } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { getLiveFindDevice, getUserId } from '@/config/session'
import { loading } from '@/platform/notice'
import { ChannelKind, type BoundPcV1 } from '@/types/liveDevice'
import type { ShortVideoAccount } from '@/types/thirdAccount'
import { isOutside } from './linking/builtInServers'
import { v1BoundPc } from './linking/records'
import { askOutsidePc } from './linking/v1'

/** What the server has to know of this phone, the remote control. */
interface ControlPhone {
  id: string
  model: string
  /** '' where the phone's network is not known. */
  wifiId: string
}

export interface BegunLive {
  liveSessionNo: string
  /** Those that serve it. */
  devices: BoundPcV1
}

/** The live session that was begun last, for this account, kind of live and AI live server. */
interface Session {
  of: string
  liveSessionNo: string
  isBegun: boolean
}

const nothing = {
  account: undefined as ShortVideoAccount | undefined,
  kind: ChannelKind.person as ChannelKind,
  session: undefined as Session | undefined,
}

/**
 * The account that is to go live. `begin` has the server begin its session, once, and gives its number and the devices that
 * serve it; another account or kind of live gets a session of its own.
 */
export function useChannelLive() {
  const once = useOnce()
  const { form } = useUnsaved(['live channel'], { ...nothing })
  let outsidePc: ReturnType<typeof askOutsidePc> | undefined

  /** The PC that the live runs on; nothing while the one on the internet does not answer. */
  async function findPc(): Promise<Partial<BoundPcV1> | undefined> {
    if (!isOutside(getLiveFindDevice())) return v1BoundPc()
    const pc = await (outsidePc ??= askOutsidePc())
    if (!pc) outsidePc = undefined
    return pc
  }

  async function begin(phone: ControlPhone): Promise<BegunLive | undefined> {
    const devices = await loading.during(devicesOf(phone))
    if (!devices) return
    if (!devices.ip) return void showToast(LANMSG.live.channelNotFindIp)

    const of = [devices.shortVideoAccountId, devices.liveType, devices.ip].join()
    if (form.session?.of !== of) form.session = { of, liveSessionNo: newSessionNo(), isBegun: false }
    const { session } = form
    session.isBegun ||= await create(devices, session.liveSessionNo)
    return session.isBegun ? { liveSessionNo: session.liveSessionNo, devices } : undefined
  }

  async function devicesOf({ id, model, wifiId }: ControlPhone): Promise<BoundPcV1 | undefined> {
    const { account, kind } = form
    const pc = await findPc()
    if (!account || !pc) return
    return {
      liveIpAddr: '',
      ...pc,
      ...getLiveFindDevice(),
      controlDeviceId: id,
      controlDeviceName: model,
      controlIpAddr: '',
      controlWifiId: wifiId,
      liveType: kind,
      memberId: account.memberId ?? getUserId(),
      shortVideoAccountId: account.id,
      // Of an earlier live.
      cameraType: undefined,
    }
  }

  async function create(devices: BoundPcV1, liveSessionNo: string): Promise<boolean> {
    const session = { ...devices, ...sessionStreams(devices), liveSessionNo }
    const { isTaken } = await once({
      kind: 'live session',
      subjects: [liveSessionNo],
      send: (options) =>
        SERVICE.POSTREQUEST(API.live.control.createSession, { sessionList: [session] }, options),
      async isDone() {
        const path = API.live.control.sessionInfo(liveSessionNo)
        const reply = await SERVICE.GETREQUEST(path, {}, inPlace(false))
        return reply && reply.code === 0 && Boolean(reply.data)
      },
    })
    return isTaken
  }

  return { form, findPc, begin }
}
