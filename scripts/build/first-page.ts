import { gzipSync } from 'node:zlib'
import type { Plugin, Rolldown } from 'vite'

/** Where a start leads without an address: signed in, or not. */
const HOME = 'pages/home/index'
const LOGIN = 'pages/common/login/index'

/**
 * Lets the browser load the first page's files and meet the API server beside the app's files, not after them: the app
 * asks for both once it runs.
 */
export function firstPage(): Plugin {
  let api = ''
  let size = 0
  return {
    name: 'first-page',
    apply: 'build',
    configResolved({ env }) {
      if (env.VITE_API) api = new URL(env.VITE_API as string).origin
    },
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const [app] = filesOf(isApp, bundle)
        const icons = Object.keys(bundle).find((file) => file.endsWith('.woff2'))
        const filesFor = (route: string) =>
          filesOf(isPage(route), bundle).filter((file) => !html.includes(file))
        const pages = { [HOME]: filesFor(HOME), [LOGIN]: filesFor(LOGIN) }
        const script = `<script>(${preload})(${JSON.stringify({ api, app, icons, pages })})</script>`
        // Browsers look for the charset in the first kilobyte only.
        return html.replace(/<meta charset.*?>/, (charset) => charset + script)
      },
    },
    writeBundle(_, bundle) {
      const files = new Set([...filesOf(isApp, bundle), ...filesOf(isPage(LOGIN), bundle)])
      size = [...files].reduce((sum, name) => sum + compressedSize(bundle[name]), 0)
    },
    // After the long list of files.
    closeBundle() {
      const text = `The sign-in page loads ${Math.round(size / 1000)} kB of script, style and texts (compressed)`
      if (size) this.info(text)
    },
  }
}

const isApp = ({ isEntry }: Rolldown.OutputChunk) => isEntry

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
  if (site.api && site.api !== location.origin) link('preconnect', site.api)
  var route = location.hash.slice(2).split('?')[0]
  if (!route) route = localStorage.getItem('VRQWPETK') ? '${HOME}' : '${LOGIN}'
  // The largest file first. While the app starts, the line is free for the icons, which would hold up the first answers.
  link('modulepreload', site.app).onload = function () {
    if (route === '${HOME}') link('preload', site.icons, 'font')
  }
  ;(site.pages[route] || []).forEach(function (file) {
    link(/css$/.test(file) ? 'stylesheet' : 'modulepreload', file)
  })
}`
