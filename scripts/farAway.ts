import { createAdaptorServer } from '@hono/node-server'
import { execFileSync } from 'node:child_process'
import { mkdtempSync, readFileSync, rmSync } from 'node:fs'
import { createSecureServer, type SecureServerOptions } from 'node:http2'
import { connect, createServer as createLine, type AddressInfo, type Server, type Socket } from 'node:net'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { setTimeout as sleep } from 'node:timers/promises'
import { createServer } from '../dev-server/app'
import { filesOf } from './site'

/** Where the built site has to look for the API server. */
export const FAR_API = 'https://api.localhost'

/** How long a question and its answer are under way, and what the line carries. */
const ROUND_TRIP = 150
const BYTES_PER_SECOND = 200_000

/**
 * Serves a built site and the development server as phones meet them: with HTTP/2, behind a slow line on which opening a
 * connection, its encryption and what a browser asks in advance take their time like every call. A browser's own
 * emulation of a slow network leaves these out.
 */
export async function serveFarAway(folder: string) {
  const secure = certificate()
  const api = createServer({ base: FAR_API })
  const [site, apiPort] = await Promise.all([
    listen(filesOf(folder).fetch, secure),
    listen(api.fetch, secure),
  ])
  return {
    address: `https://localhost:${site.port}/`,
    browserArgs: [
      `--host-resolver-rules=MAP ${new URL(FAR_API).host} localhost:${apiPort.port}`,
      '--ignore-certificate-errors',
    ],
    api,
    close() {
      site.close()
      apiPort.close()
    },
  }
}

async function listen(
  fetch: (request: Request) => Response | Promise<Response>,
  serverOptions: SecureServerOptions,
) {
  const near = createAdaptorServer({ fetch, createServer: createSecureServer, serverOptions })
  const nearPort = await listenOn(near)
  const far = createLine({ allowHalfOpen: true }, (phone) => {
    const server = connect({ host: 'localhost', port: nearPort, allowHalfOpen: true })
    // Opening the connection costs a round trip before the first byte leaves.
    const opened = performance.now() + ROUND_TRIP
    carry(phone, server, () => Math.max(performance.now(), opened))
    carry(server, phone, loadLine)
  })
  const port = await listenOn(far)
  return {
    port,
    close() {
      far.close()
      near.close()
    },
  }
}

async function listenOn(server: Pick<Server, 'listen' | 'address'>): Promise<number> {
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve))
  return (server.address() as AddressInfo).port
}

/** When the line will have carried all that was sent. */
let free = 0

function loadLine(size: number): number {
  free = Math.max(performance.now(), free) + (size / BYTES_PER_SECOND) * 1000
  return free
}

/** `leaves` tells when this many bytes are on their way. */
function carry(from: Socket, to: Socket, leaves: (size: number) => number): void {
  let delivered = Promise.resolve()
  from.setNoDelay(true)
  from.on('data', (bytes: Buffer) => {
    const arrival = leaves(bytes.length) + ROUND_TRIP / 2
    delivered = delivered.then(async () => {
      await sleep(Math.max(0, arrival - performance.now()))
      if (to.writable) to.write(bytes)
    })
  })
  from.on('end', () => void delivered.then(() => to.end()))
  from.on('error', () => to.destroy())
}

/** Signed by nobody, for this run. */
function certificate() {
  const folder = mkdtempSync(join(tmpdir(), 'quvimora-'))
  const [keyFile, certFile] = [join(folder, 'key'), join(folder, 'cert')]
  const kind = [
    '-newkey',
    'ec',
    '-pkeyopt',
    'ec_paramgen_curve:prime256v1',
    '-nodes',
    '-subj',
    '/CN=localhost',
  ]
  execFileSync('openssl', ['req', '-x509', ...kind, '-keyout', keyFile, '-out', certFile], {
    stdio: 'ignore',
  })
  const [key, cert] = [readFileSync(keyFile), readFileSync(certFile)]
  rmSync(folder, { recursive: true })
  return { key, cert }
}
