/** What each kind of machine calls itself, in records, codes, heartbeats and the live socket. */
export const LiveDeviceType = { controlPhone: 1, livePhone: 2, pc: 3, aiServer: 4 } as const

/** Where live devices listen, unless they say otherwise. */
export const LivePort = { pc: 5000, web: 8010, rtmp: 1935 } as const

/** The kind of a live link, the query `t` of the pages that link devices. */
export const LinkKind = { ai: 1, ownVoice: 2 } as const
export type LinkKind = (typeof LinkKind)[keyof typeof LinkKind]

/** Who stands before the camera of an account that goes live with devices of the first generation: a person, or AI. */
export const ChannelKind = { person: '1', ai: '2' } as const
export type ChannelKind = (typeof ChannelKind)[keyof typeof ChannelKind]

/** The same on every AI live server: the camera's picture in, the finished picture out. */
export const STREAM_ADDRESSES = {
  pushProtocol: 'rtmp',
  pushUrl: '/live/push/camera/prod',
  pullProtocol: 'rtmp',
  pullUrl: '/live/pull/ai/prod',
}

/** What this phone knows of a machine that it is linked with. */
interface LinkedDevice extends Partial<typeof STREAM_ADDRESSES> {
  deviceId?: string
  deviceType?: number
  deviceName?: string
  ip?: string
  webPort?: string | number
  rtmpPort?: string | number
  wifiId?: string
}

/** The chosen AI live server. In the first generation it has `deviceNo` and `aiDeviceName`, in the second `deviceName`. */
export interface LiveFindDevice extends LinkedDevice {
  deviceNo?: string
  aiDeviceName?: string
  online?: boolean
}

/** The PC live suite as the pages under `control/v2` bind it. */
export interface BoundPc extends LinkedDevice {
  port?: string | number
}

/**
 * The PC live suite as the first generation of pages binds it, merged with the chosen AI live server, whose `ip` is not the
 * PC's.
 */
export interface BoundPcV1 extends LiveFindDevice {
  liveIpAddr: string
  livePcPort?: string | number
  liveDeviceId?: string
  liveDeviceType?: number
  liveDeviceName?: string
  liveWifiId?: string
  controlDeviceId?: string
  controlDeviceName?: string
  controlIpAddr?: string
  controlWifiId?: string
  liveType?: ChannelKind
  memberId?: string | number
  shortVideoAccountId?: string | number
  cameraType?: number
}

export type LiveBindDevice = BoundPc | BoundPcV1

/** What the PC live suite shows as a code. Older suites say `ip` and `pcPort`. */
export interface PcPairingCode {
  liveDeviceType?: number
  deviceId?: string
  deviceName?: string
  ipAddr?: string
  ip?: string
  wifiId?: string
  port?: string | number
  pcPort?: string | number
}

/** One AI live server of those that a PC live suite knows. */
export interface ListedServer {
  name: string
  ip?: string
  port?: string | number
  rtmpPort?: string | number
}

/** A device's plain answer, without the API server's envelope. */
export interface DeviceReply<T = unknown> {
  code?: number
  msg?: string
  data?: T
}

export const DeviceReplyCode = { done: 0, refused: 1, noProgram: -1, notReady: -2 } as const

/** The picture that the AI live server has taken of the empty room. */
export interface RoomSnapshot extends DeviceReply<string> {
  /** With an address of the server's own network, which may not be the one at which a phone reaches it. */
  bg_url?: string
}

/** The names of voices. A list comes without a code, a refusal with one. */
export interface VoicesReply extends DeviceReply {
  voices?: string[]
}

export interface VoiceSampleReply extends DeviceReply {
  /** Like that of a snapshot. */
  url?: string
}

/** Where the PC wants an aligned layer; what stays as it is may be missing. */
export interface AlignedPlace {
  positionLeft?: number | null
  positionTop?: number | null
}

export const MoveOperation = { move: 1, scale: 2, reset: 3, mirror: 4 } as const

/** What the AI live server does with the figure of a session. */
export interface MoveCommand {
  liveSessionNo: string
  operation: (typeof MoveOperation)[keyof typeof MoveOperation]
  x?: number
  y?: number
  /** For a scale: below 1 the part of its size to take off, from there on the factor by which it grows. */
  value?: number
}

export interface DeviceLiveStatus {
  /** Set while a broadcast runs. */
  status?: unknown
}

/** What the API server knows of a live phone; a reply without data knows nothing yet. */
export interface LivePhoneStatus {
  token?: string
  /** "1": a control phone has joined. */
  joinControl?: string
  avatar?: string
  liveSessionNo?: string
  ip?: string
  webPort?: string | number
  rtmpPort?: string | number
  memberId?: string | number
  enableStartLive?: boolean
  disableStartReason?: string
  bgType?: number
}

export interface NetworkStatusSync {
  deviceId: string
  deviceType: typeof LiveDeviceType.controlPhone | typeof LiveDeviceType.livePhone
  wifiId: string
}
