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
  for (const id of ids) modules.getModuleInfo(id)?.importedIds.forEach((imported) => ids.add(imported))
  return ids
}
