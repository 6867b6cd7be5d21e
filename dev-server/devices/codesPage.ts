import type { Hono } from 'hono'
import { html } from 'hono/html'
import encodeQR from 'qr'
import { htmlPage } from '../html'
import type { World } from '../world'
import { pcCode, serverCode } from './state'

/** Shows the codes of the live devices, to be scanned from the screen or saved as pictures. */
export function codesPage(app: Hono, world: World): void {
  const { pc, otherPc, aiServer } = world.devices
  const texts = {
    pc: JSON.stringify(pcCode({ pc })),
    otherPc: JSON.stringify(pcCode({ pc: otherPc })),
    server: JSON.stringify(serverCode({ aiServer })),
  }
  app.get('/dev/codes/:name{(pc|otherPc|server).gif}', (c) => {
    const text = texts[c.req.param('name').replace('.gif', '') as keyof typeof texts]
    const picture = encodeQR(text, 'gif', { scale: 8, border: 4 })
    return c.body(new Uint8Array(picture), 200, { 'content-type': 'image/gif' })
  })
  app.get('/dev/codes', (c) =>
    c.html(
      htmlPage(
        'Live devices',
        [
          [`PC live suite: ${pc.name}`, 'pc', pc.address] as const,
          [`PC live suite: ${otherPc.name}`, 'otherPc', otherPc.address] as const,
          ['AI live server', 'server', aiServer.address] as const,
        ].map(
          ([title, name, address]) =>
            html`<h2>${title}</h2>
              <p class="note">${address}</p>
              <img src="/dev/codes/${name}.gif" alt="${texts[name]}" width="300" />`,
        ),
        'en',
      ),
    ),
  )
}
