import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { HOST } from '@/config/host'

/** The sockets on which the server writes AI texts for one member. */
const TEXT_SOCKETS = new Map([
  [10, API.live.control.aiTextSK],
  [11, API.video.text.aiTextSK],
  [12, API.send.aiTextSK],
  [13, API.video.learningMatrix.setCamera.AItext],
])

/** Any kind without a text socket is the device type of a phone that joins a live session. */
export function getSocketUrl(memberId: Segment, kind: number, liveSessionNo: Segment = ''): string {
  const textPath = TEXT_SOCKETS.get(kind)?.(memberId)
  return (
    HOST.api.replace(/^http/, 'ws') +
    (textPath ?? API.live.control.liveSebSocket(memberId, kind, liveSessionNo))
  )
}
