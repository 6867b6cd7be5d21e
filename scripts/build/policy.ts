import { createHash } from 'node:crypto'
import type { Plugin } from 'vite'

const INLINE_SCRIPT = /<script>([^]*?)<\/script>/g

/**
 * Tells the browser whose scripts and pages the built site runs: its own, and in frames those of https and of the
 * servers in its settings. Pictures, videos and calls are free, since the server names their hosts as it goes.
 */
export function policy(): Plugin {
  let servers: string[] = []
  return {
    name: 'policy',
    apply: 'build',
    configResolved({ env }) {
      // Without a setting the site looks for the development server.
      const settings: unknown[] = Object.values({ VITE_API: 'http://localhost:8787', ...env })
      const open = settings.filter((value) => typeof value === 'string' && value.startsWith('http:'))
      servers = [...new Set(open.map((address) => new URL(address as string).origin))]
    },
    transformIndexHtml: {
      order: 'post',
      handler(html) {
        const hashes = [...html.matchAll(INLINE_SCRIPT)].map(
          ([, script = '']) => `'sha256-${createHash('sha256').update(script).digest('base64')}'`,
        )
        const framed = ["'self'", 'https:', ...servers].join(' ')
        const rules = [
          `script-src 'self' ${hashes.join(' ')}`,
          `frame-src ${framed}`,
          `object-src ${framed}`,
          "base-uri 'none'",
        ]
        const attrs = { 'http-equiv': 'Content-Security-Policy', content: rules.join('; ') }
        return [{ tag: 'meta', attrs, injectTo: 'head-prepend' }]
      },
    },
  }
}
