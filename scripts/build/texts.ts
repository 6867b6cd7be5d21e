import { existsSync } from 'node:fs'
import type { Plugin } from 'vite'
import { withImports } from './imports.ts'

/** "LANMSG.home.title" and "const { home } = LANMSG". */
const NAMED = /\bLANMSG\w*\.(\w+)|\{([^{}]*)\}\s*=\s*LANMSG\b(?!\.)/g

/** Lets every file bring the texts of the subjects that it names, so that a start loads none of other pages. */
export function texts(): Plugin {
  return {
    name: 'texts',
    enforce: 'pre',
    transform(code, id) {
      if (id.includes('/node_modules/') || !code.includes('LANMSG')) return
      const subjects = [...code.matchAll(NAMED)]
        .flatMap(([, name, names = '']) => name ?? names.split(',').map((one) => one.trim()))
        .filter((name) => existsSync(`src/app/messages/${name}.ts`))
      return withImports(
        code,
        id,
        [...new Set(subjects)].map((name) => `@/app/messages/${name}`),
      )
    },
  }
}
