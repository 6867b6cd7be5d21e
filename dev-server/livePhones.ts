import type { LiveSocketMessage } from '../src/types/live'
import type { Peer, SocketEnd } from './socketRoutes'
import type { World } from './world'

/** Of a phone that a control phone can join. */
export interface Pairing {
  asks: number
  token: string
  /** The session that it films. */
  liveSessionNo?: string
}

/** A live phone hears of the layers, now and when they change, and of the music from now on. */
export function followLive(world: World, _path: string, peer: Peer): SocketEnd {
  world.livePhones.add(peer)
  const { layers } = world.devices.pc
  queueMicrotask(() => peer.send(JSON.stringify({ editorLayers: layers } satisfies LiveSocketMessage)))
  return { receive: () => {}, leave: () => void world.livePhones.delete(peer) }
}

export function tellLivePhones(world: World, message: LiveSocketMessage): void {
  for (const peer of world.livePhones) peer.send(JSON.stringify(message))
}
