import { createAdaptorServer } from '@hono/node-server'
import type { Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { createServer as createSite } from 'vite'
import { createServer } from '../dev-server/app'
import { placeDemoOrders } from '../dev-server/orders'
import { serveSockets } from '../dev-server/sockets'
import { DEMO_SIGN_IN, REFERRAL_CODE, VERIFIED_SIGN_IN } from '../dev-server/seed/members'

// The server needs its own address, which is known once it has a port.
const http = createAdaptorServer({ fetch: (request: Request) => api.fetch(request) })
const base = `http://localhost:${await listen(8787)}`
const api = createServer({ base, say: (line) => console.log(`[server] ${line}`), pace: 60 })
placeDemoOrders(api.world)
serveSockets(http as Server, api)

process.env.VITE_API = process.env.VITE_HOT_API_URL = base
process.env.VITE_TUTORIAL_VIDEO_URL = `${base}/media/clips/mushroom-lamp.mp4`
const site = await createSite({ logLevel: 'warn' })
await site.listen()

console.log(`
  Quvimora is running at ${site.resolvedUrls?.local[0]}
  Its API server is at ${base}

  Sign in with the account ${DEMO_SIGN_IN.userName} and the password ${DEMO_SIGN_IN.password},
  or with the phone number ${DEMO_SIGN_IN.phone} and a code; as a member with a verified name with the
  account ${VERIFIED_SIGN_IN.userName} and the same password.
  A new member needs the referral code ${REFERRAL_CODE}.
  Codes that phones and mailboxes would receive appear below. Ctrl+C ends it.
`)

/** On the first free port from the given one on. */
function listen(port: number): Promise<number> {
  return new Promise((resolve, reject) => {
    http
      .once('error', (error: NodeJS.ErrnoException) =>
        error.code === 'EADDRINUSE' ? resolve(listen(port + 1)) : reject(error),
      )
      .listen(port, 'localhost', () => resolve((http.address() as AddressInfo).port))
  })
}
