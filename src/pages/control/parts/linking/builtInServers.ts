import { HOST } from '@/config/host'
import { LiveDeviceType, type BoundPcV1, type LiveFindDevice } from '@/types/liveDevice'
import { v1ServerOf } from './records'
import type { ServerRow } from './serverSearch'

// Two AI live servers are offered wherever the member is: one on the internet, which has a PC of its own, and the one in
// the member's network, whose address is read off its code.

const OUTSIDE = 'AILiveServer_ai_live_out'
const INSIDE = 'AILiveServer_ai_live_in'

const row = (name: string, server: LiveFindDevice): ServerRow => ({
  name,
  server: { ...server, aiDeviceName: name },
})

/** Nothing where the app was built without one. */
export function outsideServer(): ServerRow[] {
  const ip = HOST.liveServer
  const ports = { webPort: 80, rtmpPort: 21851 }
  return ip ? [row('Live Service（外）', { ...v1ServerOf({ name: OUTSIDE, ip }), ...ports })] : []
}

export function insideServer(): ServerRow[] {
  const ip = HOST.localLiveServer
  return ip ? [row('Live Service（内）', v1ServerOf({ name: INSIDE, ip }))] : []
}

export const isFoundByCode = ({ deviceNo }: LiveFindDevice) => deviceNo === INSIDE
export const isOutside = (server: LiveFindDevice | '') => server !== '' && server.deviceNo === OUTSIDE

/** The PC live suite beside the server on the internet, but for its id, which it tells itself. */
export const outsidePc = () =>
  ({
    liveDeviceType: LiveDeviceType.pc,
    liveDeviceName: 'PC',
    liveWifiId: '',
    liveIpAddr: HOST.liveServer,
    livePcPort: 52950,
  }) satisfies BoundPcV1
