import { writeTexts } from './aiTexts'
import { followLive } from './livePhones'
import type { World } from './world'

/** The app's end of a websocket. */
export interface Peer {
  send: (text: string) => void
  /** As a connection that breaks off. */
  close: () => void
}

/** What the app's frames and its leaving do here. */
export interface SocketEnd {
  receive: (frame: string) => void
  leave: () => void
}

type Route = (world: World, path: string, peer: Peer) => SocketEnd

/** By what stands before the member's id. */
const ROUTES: Record<string, Route> = {
  '/ai/imitativeWriting/v1/': writeTexts,
  '/ai/videoPush/v1/': writeTexts,
  '/ai/text/v1/': writeTexts,
  '/live/v1/': followLive,
}

export function answerSocket(world: World, path: string, peer: Peer): SocketEnd {
  const route = Object.entries(ROUTES).find(([start]) => path.startsWith(start))?.[1]
  if (route) return route(world, path, peer)
  world.say(`Websocket ${path}: not answered by the development server yet`)
  const closing = setTimeout(peer.close)
  return { receive: () => {}, leave: () => clearTimeout(closing) }
}
