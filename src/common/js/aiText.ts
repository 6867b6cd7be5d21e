import { onUnmounted, reactive } from 'vue'
import { NO_ANSWER, SHOWMESSAGEINFO } from '@/config/service/reply'
import { getUserId } from '@/config/session'
import { ignoreDoubleTap } from '@/platform/doubleTap'
import { loading } from '@/platform/notice'
import { openSocket, type Socket } from '@/platform/socket'
import { useTimers } from './timers'
import { getSocketUrl, SocketKind } from './util'

/** The server wants a moment before a new connection, and another before the first frame on it. */
const MOMENT = 500
/** For the connection, and from one piece to the next. */
const PATIENCE = 30_000

const END = '[DONE]'
const CLOSE = { flag: 'close' }

/** A text that the server writes for the member, piece by piece, over the socket of this kind. */
export function useAiText(socketKind: number) {
  const timers = useTimers()
  /** Their service hears of every end, and which text it is of; their dialogs show by a cursor that more will come. */
  const isForLives = socketKind === SocketKind.live
  let socket: Socket | undefined
  let order = {}
  /** Ends the wait for the first piece, and tells whether it has come. */
  let begin: (hasCome: boolean) => void = () => {}
  /** Nothing of it has come yet: what stands there is the text before. */
  let isAwaited = false

  const writing = reactive({
    text: '',
    isOn: false,

    /**
     * Asks for another text with this frame, in place of one under way. Answers with the first piece whether it came; where
     * the server is the reason that none did, the member has been told. The old text, which may have been worked on, stays
     * until then.
     */
    async start(frame: object): Promise<boolean> {
      leave()
      order = frame
      writing.isOn = isAwaited = true
      // The button that ends it comes in the place of the one that has begun it.
      ignoreDoubleTap()
      const begun = new Promise<boolean>((resolve) => (begin = resolve))
      timers.after(MOMENT, () => connect(JSON.stringify(frame)))
      return isForLives ? begun : loading.during(begun, '加载中')
    },

    /** Keeps what has come. */
    stop(): void {
      timers.stop()
      if (isForLives) socket?.send(JSON.stringify({ ...order, ...CLOSE }))
      socket?.close()
      writing.isOn = false
      begin(false)
    },
  })

  function connect(frame: string) {
    const opened = openSocket(getSocketUrl(getUserId(), socketKind), {
      onOpen: () =>
        timers.after(MOMENT, () => {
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
      // A server without an answer has not replaced the old text.
      return begin(!writing.text)
    }
    if (piece) {
      writing.text = isAwaited ? piece : writing.text + piece
      isAwaited = false
    }
    expectPiece()
    begin(true)
  }

  function fail() {
    // A server may close the connection when it has finished.
    if (!writing.isOn) return
    writing.stop()
    SHOWMESSAGEINFO(NO_ANSWER)
  }

  function leave() {
    if (!isForLives) socket?.send(JSON.stringify(CLOSE))
    writing.stop()
  }
  onUnmounted(leave)

  return writing
}

export type AiWriting = ReturnType<typeof useAiText>
