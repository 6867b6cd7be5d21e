import { createAdaptorServer } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import { execFileSync } from 'node:child_process'
import { mkdtempSync, rmSync } from 'node:fs'
import type { Server } from 'node:http'
import type { AddressInfo } from 'node:net'
import { tmpdir } from 'node:os'
import { join, relative } from 'node:path'
import { createServer } from '../dev-server/app'
import { serveSockets } from '../dev-server/sockets'

/** Where the built site looks for the API server. Each browser finds the one there that runs beside its own site. */
const API = 'http://api.localhost'

/** Builds the site as it is deployed, for journeys and measurements. */
export function buildSite(api = API) {
  const folder = mkdtempSync(join(tmpdir(), 'quvimora-'))
  // In this mode the settings of .env.production do not count.
  const options = ['--mode', 'test', '--logLevel', 'warn', '--outDir', folder, '--emptyOutDir']
  // A test runner has set another NODE_ENV, with which the site would hold Vue's help for developers.
  const env = { ...process.env, NODE_ENV: 'production', VITE_API: api, VITE_HOT_API_URL: api }
  execFileSync('npx', ['vite', 'build', ...options], { env, stdio: 'inherit' })
  return { folder, remove: () => rmSync(folder, { recursive: true, force: true }) }
}

/** What a web server does with a built site. */
export const filesOf = (folder: string) =>
  new Hono().use(compress()).use(serveStatic({ root: relative('', folder) }))

/** Serves a built site beside a fresh development server, to a browser that is launched with `browserArgs`. */
export async function serveSite(folder: string) {
  const log: string[] = []
  const newServer = () => createServer({ base: API, say: (line) => log.push(line) })
  let api = newServer()
  const [site, apiPort] = await Promise.all([
    listen(filesOf(folder).fetch),
    listen((request) => api.fetch(request)),
  ])
  serveSockets(apiPort.http, { connect: (path, peer) => api.connect(path, peer) })
  return {
    address: `http://localhost:${site.port}/`,
    // The live devices are reached there as well.
    browserArgs: [
      `--host-resolver-rules=MAP ${new URL(API).host} localhost:${apiPort.port}, MAP *.test localhost:${apiPort.port}`,
    ],
    get api() {
      return api
    },
    /** What the server has told whoever runs it. */
    log,
    /** The development server forgets all that was done. */
    startAnew() {
      api = newServer()
      log.length = 0
    },
    close() {
      site.http.close()
      apiPort.http.close()
    },
  }
}

async function listen(fetch: (request: Request) => Response | Promise<Response>) {
  const http = createAdaptorServer({ fetch }) as Server
  await new Promise<void>((resolve) => http.listen(0, 'localhost', resolve))
  return { http, port: (http.address() as AddressInfo).port }
}
