import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import type { Plugin } from 'vite'

const FONT = /src:url\(data:font\/woff2[^,]*,([^)]+)\)[^}]*/

/**
 * Vant's icon font lies inside its style sheet, where it would hold up the first page; this makes it a file. The sheet names
 * another one on a foreign host, which nobody is to be told of.
 */
export function vantFont(): Plugin {
  return {
    name: 'vant-font',
    apply: 'build',
    enforce: 'pre',
    load(id) {
      if (!id.endsWith('/vant/es/icon/index.css')) return
      const sheet = readFileSync(id, 'utf8')
      const folder = `${process.cwd()}/node_modules/.cache`
      const file = `${folder}/vant-icon.woff2`
      mkdirSync(folder, { recursive: true })
      writeFileSync(file, Buffer.from(FONT.exec(sheet)?.[1] ?? '', 'base64'))
      return sheet.replace(FONT, `src:url(${file}) format("woff2")`)
    },
  }
}
