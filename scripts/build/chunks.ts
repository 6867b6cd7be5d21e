import type { Rolldown } from 'vite'
import { HOME, LOGIN } from './first-page.ts'

type Modules = Pick<Rolldown.PluginContext, 'getModuleInfo'>

/** What starts load, by the file that takes what many pages share of it. */
const STARTS = { common: HOME, forms: LOGIN }

let loaded: [file: string, ids: Set<string>][] | undefined

/**
 * The file for a module that many pages share. What a start needs lies apart, so that none grows with what other pages
 * share; texts lie with their subject.
 */
export function sharedFile(id: string, modules: Modules): string | undefined {
  if (id.includes('/src/app/messages/')) return undefined
  loaded ??= Object.entries(STARTS).map(([file, route]) => [file, loadedBy(route, modules)])
  return loaded.find(([, ids]) => ids.has(id))?.[0] ?? 'more'
}

function loadedBy(route: string, modules: Modules): Set<string> {
  const ids = new Set([`${process.cwd()}/src/${route}.vue`])
  // The loop goes on with what is added on the way.
  for (const id of ids) neededBy(id, modules).forEach((needed) => ids.add(needed))
  return ids
}

/** They only gather other files, of which whoever imports them needs those that it names. */
const GATHERING = /\/src\/(common\/js\/util|config\/api|config\/service)\/(index|all)\.ts$/

/** `import { postLogin }` and `API.video`. */
const NAMED = /\bimport\s*\{([^}]*)\}|\b(?:API|SERVICE)\.(\w+)/g

function neededBy(id: string, modules: Modules): string[] {
  const { code, importedIds = [] } = modules.getModuleInfo(id) ?? {}
  const named = [...(code ?? '').matchAll(NAMED)].flatMap(([, list, member]) => member ?? list!.split(/\W+/))
  const needed = (imported: string): string[] => {
    if (!GATHERING.test(imported)) return [imported]
    const gathered = modules.getModuleInfo(imported)!.importedIds.flatMap(needed)
    return gathered.filter((file) =>
      modules.getModuleInfo(file)!.exports.some((name) => named.includes(name)),
    )
  }
  return importedIds.flatMap(needed)
}
