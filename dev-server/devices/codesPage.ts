import type { Hono } from 'hono'
import { html } from 'hono/html'
import encodeQR from 'qr'
import { htmlPage } from '../html'
import type { World } from '../world'
import { pcCode, serverCode } from './state'

/** Shows the codes of the live devices, to be scanned from the screen or saved as pictures. */
export function codesPage(app: Hono, world: World): void {
  const texts = {
    pc: JSON.stringify(pcCode(world.devices)),
    server: JSON.stringify(serverCode(world.devices)),
  }
  app.get('/dev/codes/:name{(pc|server).gif}', (c) => {
    const text = texts[c.req.param('name').replace('.gif', '') as keyof typeof texts]
    const picture = encodeQR(text, 'gif', { scale: 8, border: 4 })
    return c.body(new Uint8Array(picture), 200, { 'content-type': 'image/gif' })
  })
  app.get('/dev/codes', (c) =>
    c.html(
      htmlPage(
        'Live devices',
        [
          ['PC live suite', 'pc', world.devices.pc.address] as const,
          ['AI live server', 'server', world.devices.aiServer.address] as const,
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
