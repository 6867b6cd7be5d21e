import type { Server } from 'node:http'
import { WebSocketServer } from 'ws'
import type { DevServer } from './app'

/** Lets the development server's websockets be reached at the port of its HTTP server. */
export function serveSockets(http: Server, api: Pick<DevServer, 'connect'>): void {
  new WebSocketServer({ server: http }).on('connection', (socket, { url = '' }) => {
    const answer = api.connect(url, {
      send: (text) => socket.send(text),
      close: () => socket.terminate(),
    })
    socket.on('message', (frame) => answer.receive(String(frame)))
    socket.on('close', answer.leave)
  })
}
