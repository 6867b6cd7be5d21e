import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { HOST } from '@/config/host'

/**
 * The sockets on which the server writes AI texts for one member. Any other kind is the device type of a phone that joins a
 * live session.
 */
export const SocketKind = { live: 10, script: 11, description: 12, shotLines: 13 } as const

const TEXT_SOCKETS = new Map<number, (memberId: Segment) => string>([
  [SocketKind.live, API.live.control.aiTextSK],
  [SocketKind.script, API.video.text.aiTextSK],
  [SocketKind.description, API.send.aiTextSK],
  [SocketKind.shotLines, API.video.learningMatrix.setCamera.AItext],
])

export function getSocketUrl(memberId: Segment, kind: number, liveSessionNo: Segment = ''): string {
  const textPath = TEXT_SOCKETS.get(kind)?.(memberId)
  return (
    HOST.api.replace(/^http/, 'ws') +
    (textPath ?? API.live.control.liveSebSocket(memberId, kind, liveSessionNo))
  )
}
