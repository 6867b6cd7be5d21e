import type { LiveSocketMessage } from '../src/types/live'
import type { Peer, SocketEnd } from './socketRoutes'
import type { World } from './world'

/** Of a phone that a control phone can join. */
export interface Pairing {
  asks: number
  token: string
}

/** A live phone hears of the music and the layers from now on. */
export function followLive(world: World, _path: string, peer: Peer): SocketEnd {
  world.livePhones.add(peer)
  return { receive: () => {}, leave: () => void world.livePhones.delete(peer) }
}

export function tellLivePhones(world: World, message: LiveSocketMessage): void {
  for (const peer of world.livePhones) peer.send(JSON.stringify(message))
}
