import { createAdaptorServer } from '@hono/node-server'
import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { compress } from 'hono/compress'
import type { AddressInfo } from 'node:net'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join, relative } from 'node:path'
import { build } from 'vite'
import { createServer } from '../dev-server/app'

/** Builds the site as it is deployed and serves it beside a fresh development server, for journeys and measurements. */
export async function serveBuiltSite() {
  const apiPort = await listen((request) => api.fetch(request))
  const api = createServer({ base: apiPort.address })

  const outDir = mkdtempSync(join(tmpdir(), 'quvimora-'))
  process.env.VITE_API = process.env.VITE_HOT_API_URL = apiPort.address
  // A test runner has set another one, with which the site would hold Vue's help for developers.
  process.env.NODE_ENV = 'production'
  // In this mode the settings of .env.production do not count.
  await build({ mode: 'test', logLevel: 'warn', build: { outDir, emptyOutDir: true } })

  const files = new Hono().use(compress()).use(serveStatic({ root: relative('', outDir) }))
  const site = await listen(files.fetch)

  return {
    address: `${site.address}/`,
    api,
    close() {
      site.close()
      apiPort.close()
      rmSync(outDir, { recursive: true, force: true })
    },
  }
}

async function listen(fetch: (request: Request) => Response | Promise<Response>) {
  const http = createAdaptorServer({ fetch })
  await new Promise<void>((resolve) => http.listen(0, 'localhost', resolve))
  const { port } = http.address() as AddressInfo
  return { address: `http://localhost:${port}`, close: () => http.close() }
}
