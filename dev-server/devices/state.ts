import type { LiveLayer, LiveSession } from '../../src/types/live'
import {
  LiveDeviceType,
  LivePort,
  STREAM_ADDRESSES,
  type BoundPc,
  type LiveFindDevice,
  type PcPairingCode,
} from '../../src/types/liveDevice'
import { OTHER_PC } from '../seed/liveSessions'

/** A PC live suite, which broadcasts the picture that the AI live server makes. */
export interface DevPc {
  /** Scheme, host and port. */
  address: string
  id: string
  name: string
  wifiId: string
  /** Which camera it was told to take; nothing comes from any before. */
  cameraType?: number
  /** The number of the session that is on air. */
  onAir?: string
  /** The lowest first. */
  layers: LiveLayer[]
  mirrored: Set<number>
  music?: string
}

interface DevAiServer {
  address: string
  rtmpPort: number
  id: string
  name: string
  /** By session number. */
  programs: Map<string, DevProgram>
  /** How often a new program is still being made when the app asks for it. */
  asksUntilReady: number
  isLive: boolean
  /** Where the photo of the room lies, after its own address. */
  background?: string
  /** What it puts in place of the room. */
  virtualBackground?: string
  figure: { x: number; y: number; scale: number; isMirrored: boolean }
  /** The latest first. */
  recentVoices: string[]
  /** Recordings by the names that members have given to their voices. */
  clonedVoices: Map<string, File>
  uploads: Map<string, File>
}

interface DevProgram {
  asksLeft: number
  /** The AI could not make it. */
  isFailed: boolean
}

export interface Devices {
  pc: DevPc
  /** A second one of the members', which has the lives that are on air at the start. */
  otherPc: DevPc
  aiServer: DevAiServer
}

export type DeviceAddresses = Record<keyof Devices, string>

/** The AI live server has long made the programs of the `published` sessions. */
export const createDevices = ({ pc, otherPc, aiServer }: DeviceAddresses, published: string[]): Devices => ({
  pc: newPc(pc, 'PC-3F7A20C1', 'Studio PC'),
  otherPc: newPc(otherPc, OTHER_PC, 'Attic PC'),
  aiServer: {
    address: aiServer,
    rtmpPort: LivePort.rtmp,
    id: 'AI-81D4E6B2',
    name: 'AILiveServer_Studio',
    programs: new Map(published.map((liveSessionNo) => [liveSessionNo, { asksLeft: 0, isFailed: false }])),
    asksUntilReady: 3,
    isLive: false,
    figure: { x: 0, y: 0, scale: 1, isMirrored: false },
    recentVoices: ['Ruby', 'Henry'],
    clonedVoices: new Map(),
    uploads: new Map(),
  },
})

const newPc = (address: string, id: string, name: string): DevPc => ({
  address,
  id,
  name,
  wifiId: '5c:02:14:aa:31:f0',
  layers: [],
  mirrored: new Set(),
})

/** The id of the PC that has a session on air. */
export const broadcasterOf = (
  { pc, otherPc }: Devices,
  { liveSessionNo, liveDeviceId }: Pick<LiveSession, 'liveSessionNo' | 'liveDeviceId'>,
) => [pc, otherPc].find(({ onAir }) => onAir === liveSessionNo)?.id ?? liveDeviceId

const hostOf = (address: string) => {
  const { hostname, port } = new URL(address)
  return { ip: hostname, port: Number(port) || 80 }
}

/** What a PC live suite shows as a code. */
export function pcCode({ pc }: Pick<Devices, 'pc'>): PcPairingCode {
  const { ip, port } = hostOf(pc.address)
  const { id, name, wifiId } = pc
  return {
    liveDeviceType: LiveDeviceType.pc,
    deviceId: id,
    deviceName: name,
    ipAddr: ip,
    wifiId,
    port,
    pcPort: port,
  }
}

/** What the AI live server shows as a code. */
export const serverCode = ({ aiServer }: Pick<Devices, 'aiServer'>) => ({
  aiDeviceIp: hostOf(aiServer.address).ip,
})

export function listedServer({ name, address, rtmpPort }: DevAiServer) {
  return { name, ...hostOf(address), rtmpPort }
}

/** Where the camera's picture goes, and where the finished one comes from. */
export function streamsOf({ address, rtmpPort }: DevAiServer) {
  const host = `rtmp://${hostOf(address).ip}:${rtmpPort}`
  return { streamIn: host + STREAM_ADDRESSES.pushUrl, streamOut: host + STREAM_ADDRESSES.pullUrl }
}

/** What a phone keeps once it has bound both devices. */
export function boundDevices({ pc, aiServer }: Pick<Devices, 'pc' | 'aiServer'>): {
  pc: BoundPc
  aiServer: LiveFindDevice
} {
  const { port, ...server } = hostOf(aiServer.address)
  return {
    pc: {
      deviceId: pc.id,
      deviceType: LiveDeviceType.pc,
      deviceName: pc.name,
      wifiId: pc.wifiId,
      ...hostOf(pc.address),
      rtmpPort: LivePort.rtmp,
      webPort: LivePort.web,
      ...STREAM_ADDRESSES,
    },
    aiServer: {
      deviceId: aiServer.id,
      deviceType: LiveDeviceType.aiServer,
      deviceName: aiServer.name,
      ...server,
      webPort: port,
      rtmpPort: aiServer.rtmpPort,
      wifiId: '',
      ...STREAM_ADDRESSES,
    },
  }
}
