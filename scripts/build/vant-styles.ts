import { existsSync } from 'node:fs'
import type { Plugin } from 'vite'

const NAMED_IMPORT = /import\s*\{([^}]+)\}\s*from\s*['"]vant['"]/g

/**
 * Takes every Vant component that a file imports by name from its own file, and its style sheet with it, so that pages
 * ship only what they use and tests load no more.
 */
export function vantStyles(): Plugin {
  return {
    name: 'vant-styles',
    enforce: 'pre',
    transform(code, id) {
      if (id.includes('/node_modules/') || !code.includes('vant')) return
      return code.replace(NAMED_IMPORT, (_, names: string) => names.split(',').map(importOne).join(';'))
    },
  }
}

function importOne(name: string): string {
  const folder = (name.trim().split(/\s+as\s+/)[0] ?? '')
    .replace(/\B[A-Z]/g, (letter) => `-${letter}`)
    .toLowerCase()
  const [component, sheet] = ['index.mjs', 'style/index.mjs'].map((file) => `vant/es/${folder}/${file}`)
  // Types stand in no file of their own.
  if (!existsSync(`node_modules/${component}`)) return name.trim() && `import {${name}} from 'vant'`
  const style = existsSync(`node_modules/${sheet}`) ? `;import '${sheet}'` : ''
  return `import {${name}} from '${component}'${style}`
}
