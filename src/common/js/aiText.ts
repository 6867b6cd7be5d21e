import { onUnmounted, reactive } from 'vue'
import { NO_ANSWER, SHOWMESSAGEINFO } from '@/config/service/reply'
import { getUserId } from '@/config/session'
import { loading } from '@/platform/notice'
import { openSocket, type Socket } from '@/platform/socket'
import { useTimers } from './timers'
import { getSocketUrl } from './util'

/** The server wants a moment before a new connection, and another before the first frame on it. */
const MOMENT = 500
/** For the connection, and from one piece to the next. */
const PATIENCE = 30_000

const END = '[DONE]'
const CLOSE = JSON.stringify({ flag: 'close' })

/** A text that the server writes for the member, piece by piece, over the socket of this kind. */
export function useAiText(socketKind: number) {
  const timers = useTimers()
  let socket: Socket | undefined
  /** Ends the wait for the first piece. */
  let begin = () => {}

  const writing = reactive({
    text: '',
    isOn: false,

    /**
     * Asks for another text with this frame, in place of one under way. Resolves with the first piece, or when none comes;
     * the member has been told why. The old text stays until then.
     */
    async start(frame: object): Promise<void> {
      leave()
      writing.isOn = true
      const begun = new Promise<void>((resolve) => (begin = resolve))
      timers.after(MOMENT, () => connect(JSON.stringify(frame)))
      await loading.during(begun, '加载中')
    },

    /** Keeps what has come. */
    stop(): void {
      timers.stop()
      socket?.close()
      writing.isOn = false
      begin()
    },
  })

  function connect(frame: string) {
    const opened = openSocket(getSocketUrl(getUserId(), socketKind), {
      onOpen: () =>
        timers.after(MOMENT, () => {
          writing.text = ''
          opened.send(frame)
          expectPiece()
        }),
      onText: take,
      onEnd: fail,
    })
    socket = opened
    expectPiece()
  }

  let patience: ReturnType<typeof setTimeout>
  function expectPiece() {
    timers.stop(patience)
    patience = timers.after(PATIENCE, fail)
  }

  function take(piece: string) {
    if (!writing.isOn) return
    if (piece === END) {
      timers.stop()
      writing.isOn = false
    } else {
      writing.text += piece
      expectPiece()
    }
    begin()
  }

  function fail() {
    // A server may close the connection when it has finished.
    if (!writing.isOn) return
    writing.stop()
    SHOWMESSAGEINFO(NO_ANSWER)
  }

  function leave() {
    socket?.send(CLOSE)
    writing.stop()
  }
  onUnmounted(leave)

  return writing
}
