import { createAdaptorServer } from '@hono/node-server'
import type { Server } from 'node:http'
import { createServer as createSite } from 'vite'
import { createServer } from '../dev-server/app'
import { placeDemoOrders } from '../dev-server/orders'
import { serveSockets } from '../dev-server/sockets'
import { BOUND, bindsDevices } from './boundDevices'
import { DEMO_SIGN_IN, REFERRAL_CODE, VERIFIED_SIGN_IN } from '../dev-server/seed/members'

// The servers need their own addresses, which are known once they have their ports.
const http = newServer()
const base = await listen(http, 8787)
const deviceAddresses = {
  pc: await listen(newServer(), 5000),
  otherPc: await listen(newServer(), 5001),
  aiServer: await listen(newServer(), 8010),
}
const say = (line: string) => console.log(`[server] ${line}`)
const api = createServer({ base, say, pace: 60, deviceAddresses })
placeDemoOrders(api.world)
serveSockets(http, api)

process.env.VITE_API = process.env.VITE_HOT_API_URL = base
process.env.VITE_TUTORIAL_VIDEO_URL = `${base}/media/clips/mushroom-lamp.mp4`
const site = await createSite({ logLevel: 'warn', plugins: [bindsDevices(api.world)] })
await site.listen()

console.log(`
  Quvimora is running at ${site.resolvedUrls?.local[0]}
  Its API server is at ${base}

  Sign in with the account ${DEMO_SIGN_IN.userName} and the password ${DEMO_SIGN_IN.password},
  or with the phone number ${DEMO_SIGN_IN.phone} and a code; as a member with a verified name with the
  account ${VERIFIED_SIGN_IN.userName} and the same password.
  A new member needs the referral code ${REFERRAL_CODE}.

  The PC live suite is at ${deviceAddresses.pc}, a second one at ${deviceAddresses.otherPc} and the
  AI live server at ${deviceAddresses.aiServer}; ${base}/dev/codes shows their codes,
  ${site.resolvedUrls?.local[0]}${BOUND} has the first and the server bound and all lives as at the start.

  To have the next call of a path refused:
  curl ${base}/dev/fail -d '{"path": "/member/message/list", "as": {"code": 500}}'

  Codes that phones and mailboxes would receive appear below. Ctrl+C ends it. After a change in dev-server start it anew.
`)

function newServer(): Server {
  return createAdaptorServer({ fetch: (request: Request) => api.fetch(request) }) as Server
}

/** On the first free port from the given one on. Gives its address. */
function listen(server: Server, port: number): Promise<string> {
  return new Promise((resolve, reject) => {
    server
      .once('error', (error: NodeJS.ErrnoException) =>
        error.code === 'EADDRINUSE' ? resolve(listen(server, port + 1)) : reject(error),
      )
      .listen(port, 'localhost', () => resolve(`http://localhost:${port}`))
  })
}
