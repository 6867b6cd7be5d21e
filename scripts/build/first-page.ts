import { gzipSync } from 'node:zlib'
import type { Plugin, Rolldown } from 'vite'
import { STORAGE } from '../../src/config/storage.ts'

/** Where a start leads without an address: signed in, or not. */
export const HOME = 'pages/home/index'
export const LOGIN = 'pages/common/login/index'

/** What a start may load of script, style and texts, in compressed kilobytes: ten are felt as 50 ms on a slow line. */
const MOST = { [HOME]: 125, [LOGIN]: 121 }

/**
 * Lets the browser load the first page's files and meet the API server beside the app's files, not after them: the app
 * asks for both once it runs.
 */
export function firstPage(): Plugin {
  let api = ''
  let isMinified = true
  let sizes: [route: string, size: number, most: number][] = []
  return {
    name: 'first-page',
    apply: 'build',
    configResolved({ env, build }) {
      if (env.VITE_API) api = new URL(env.VITE_API as string).origin
      isMinified = build.minify !== false
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const [app] = filesOf(isApp, bundle)
        const icons = Object.keys(bundle).find((file) => file.endsWith('.woff2'))
        const filesFor = (route: string) =>
          filesOf(isPage(route), bundle).filter((file) => !html.includes(file))
        const pages = { [HOME]: filesFor(HOME), [LOGIN]: filesFor(LOGIN) }
        const table = filesOf(isTable, bundle)[0]
        const script = `<script>(${preload})(${JSON.stringify({ api, app, icons, pages, table })})</script>`
        // Browsers look for the charset in the first kilobyte only.
        return html.replace(/<meta charset.*?>/, (charset) => charset + script)
      },
    },
    writeBundle(_, bundle) {
      sizes = Object.entries(MOST).map(([route, most]) => {
        const files = new Set([...filesOf(isApp, bundle), ...filesOf(isPage(route), bundle)])
        const bytes = [...files].reduce((sum, name) => sum + compressedSize(bundle[name]), 0)
        return [route, Math.round(bytes / 1000), most]
      })
    },
    // After the long list of files.
    closeBundle() {
      for (const [route, size, most] of sizes) {
        const text = `A start at ${route} loads ${size} kB of ${most} that it may`
        if (isMinified && size > most)
          this.error(`${text}. Load what it does not need at once with what does.`)
        this.info(text)
      }
    },
  }
}

const isApp = ({ isEntry }: Rolldown.OutputChunk) => isEntry

/** What a start elsewhere looks for its page in. */
const isTable = ({ facadeModuleId }: Rolldown.OutputChunk) =>
  facadeModuleId?.endsWith('/src/app/frame/allPages.ts') === true

const isPage = (route: string) => (chunk: Rolldown.OutputChunk) =>
  chunk.facadeModuleId?.endsWith(`/src/${route}.vue`) === true

function compressedSize(file: Rolldown.OutputBundle[string] | undefined): number {
  return file ? gzipSync(file.type === 'chunk' ? file.code : file.source).length : 0
}

function filesOf(wanted: (chunk: Rolldown.OutputChunk) => boolean, bundle: Rolldown.OutputBundle): string[] {
  const chunks = Object.values(bundle).filter((file) => file.type === 'chunk')
  const found = new Set<string>()
  const add = (chunk?: Rolldown.OutputChunk) => {
    if (!chunk || found.has(chunk.fileName)) return
    found.add(chunk.fileName)
    chunk.viteMetadata?.importedCss.forEach((sheet) => found.add(sheet))
    chunk.imports.forEach((name) => add(chunks.find(({ fileName }) => fileName === name)))
  }
  add(chunks.find(wanted))
  return [...found]
}

/**
 * Runs in the page, before everything else. On the website the API server may be the site's own; the phone app's pages
 * always come from another.
 */
const preload = `function (site) {
  function link(rel, address, as) {
    var element = document.createElement('link')
    element.rel = rel
    if (as) element.as = as
    element.crossOrigin = ''
    element.href = address
    return document.head.appendChild(element)
  }
  function isSignedIn() {
    try {
      return localStorage.getItem('${STORAGE.token}')
    } catch (error) {
      // A browser that forbids the site to store anything keeps no session either.
      return false
    }
  }
  if (site.api && site.api !== location.origin) link('preconnect', site.api)
  var route = location.hash.slice(2).split('?')[0]
  if (!route) route = isSignedIn() ? '${HOME}' : '${LOGIN}'
  // The largest file first. While the app starts, the line is free for the icons, which would hold up the first answers.
  link('modulepreload', site.app).onload = function () {
    if (route === '${HOME}') link('preload', site.icons, 'font')
  }
  // The styles are only fetched: the page puts them in their order, behind those of the app and of what it places.
  ;(site.pages[route] || [site.table]).forEach(function (file) {
    if (/css$/.test(file)) link('preload', file, 'style')
    else link('modulepreload', file)
  })
}`
