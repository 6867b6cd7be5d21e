import { createAdaptorServer } from '@hono/node-server'
import type { AddressInfo } from 'node:net'
import { mkdtempSync, rmSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { build, preview } from 'vite'
import { createServer } from '../dev-server/app'

/** Builds the site as it is deployed and serves it beside a fresh development server, for journeys and measurements. */
export async function serveBuiltSite(say?: (line: string) => void) {
  const http = createAdaptorServer({ fetch: (request: Request) => api.fetch(request) })
  await new Promise<void>((resolve) => http.listen(0, 'localhost', resolve))
  const base = `http://localhost:${(http.address() as AddressInfo).port}`
  const api = createServer({ base, say })

  const outDir = mkdtempSync(join(tmpdir(), 'quvimora-'))
  process.env.VITE_API = process.env.VITE_HOT_API_URL = base
  await build({ logLevel: 'warn', build: { outDir, emptyOutDir: true } })
  const site = await preview({ logLevel: 'warn', build: { outDir }, preview: { port: 0, host: 'localhost' } })

  return {
    address: site.resolvedUrls?.local[0] ?? '',
    api,
    outDir,
    async close() {
      await site.close()
      http.close()
      rmSync(outDir, { recursive: true, force: true })
    },
  }
}
