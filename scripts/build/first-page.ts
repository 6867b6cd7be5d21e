import { gzipSync } from 'node:zlib'
import type { Plugin, Rolldown } from 'vite'

/** Where a start leads without an address: signed in, or not. */
const HOME = 'pages/home/index'
const LOGIN = 'pages/common/login/index'

/** Lets the browser load the first page's files beside the app's, not after it: the app asks for them once it runs. */
export function firstPage(): Plugin {
  let size = 0
  return {
    name: 'first-page',
    apply: 'build',
    transformIndexHtml: {
      order: 'post',
      handler(html, { bundle = {} }) {
        const files = Object.fromEntries(
          [HOME, LOGIN].map((route) => [
            route,
            filesOf(isPage(route), bundle).filter((file) => !html.includes(file)),
          ]),
        )
        return [
          { tag: 'script', injectTo: 'head-prepend', children: `(${preload})(${JSON.stringify(files)})` },
        ]
      },
    },
    writeBundle(_, bundle) {
      const files = new Set([...filesOf(({ isEntry }) => isEntry, bundle), ...filesOf(isPage(LOGIN), bundle)])
      size = [...files].reduce((sum, name) => sum + compressedSize(bundle[name]), 0)
    },
    // After the long list of files.
    closeBundle() {
      const text = `The sign-in page loads ${Math.round(size / 1000)} kB of script, style and texts (compressed)`
      if (size) this.info(text)
    },
  }
}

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

/** Runs in the page, before everything else. */
const preload = `function (files) {
  var route = location.hash.slice(2).split('?')[0]
  if (!route) route = localStorage.getItem('VRQWPETK') ? '${HOME}' : '${LOGIN}'
  ;(files[route] || []).forEach(function (file) {
    var link = document.createElement('link')
    link.rel = /css$/.test(file) ? 'stylesheet' : 'modulepreload'
    link.crossOrigin = ''
    link.href = './' + file
    document.head.append(link)
  })
}`
