import { existsSync } from 'node:fs'
import type { Plugin } from 'vite'
import { withImports } from './imports.ts'

const NAMED_IMPORT = /import\s*\{([^}]+)\}\s*from\s*['"]vant['"]/g

/** Adds the style sheet of every Vant component that a file imports by name, so that pages ship only what they use. */
export function vantStyles(): Plugin {
  return {
    name: 'vant-styles',
    enforce: 'pre',
    transform(code, id) {
      if (id.includes('/node_modules/') || !code.includes('vant')) return
      const sheets = [...code.matchAll(NAMED_IMPORT)]
        .flatMap(([, names = '']) => names.split(','))
        .map((name) => name.trim().split(/\s+as\s+/)[0] ?? '')
        .map((name) => name.replace(/\B[A-Z]/g, (letter) => `-${letter}`).toLowerCase())
        .map((folder) => `vant/es/${folder}/style/index.mjs`)
        .filter((sheet) => existsSync(`node_modules/${sheet}`))
      return withImports(code, id, sheets)
    },
  }
}
