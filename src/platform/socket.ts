export interface Socket {
  send: (text: string) => void
  close: () => void
}

/** `onEnd`: it could not be opened, or broke off; nothing after a `close` here. */
export function openSocket(
  address: string,
  { onOpen, onText, onEnd }: { onOpen: () => void; onText: (text: string) => void; onEnd: () => void },
): Socket {
  const socket = new WebSocket(address)
  socket.onopen = onOpen
  socket.onmessage = ({ data }) => onText(String(data))
  socket.onclose = onEnd
  return {
    send(text) {
      if (socket.readyState === WebSocket.OPEN) socket.send(text)
    },
    close() {
      socket.onopen = socket.onmessage = socket.onclose = null
      socket.close()
    },
  }
}
