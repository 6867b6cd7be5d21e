import { entryPagePath, findPage, type PageConfig, type Route } from '@/app/pages'

export type Query = Record<string, string>

/** What an opener may hand over: every value arrives as text, an absent one is left out. */
export type QueryInput = Record<string, string | number | boolean | null | undefined>

export function asQuery(input: QueryInput = {}): Query {
  return Object.fromEntries(
    Object.entries(input)
      .filter(([, value]) => value !== undefined && value !== null)
      .map(([key, value]) => [key, String(value)]),
  )
}

/** "#/pages/..." with each value encoded once; `readAddress` decodes it once. */
export function writeAddress(route: string, query: Query): string {
  const pairs = Object.entries(query).map((pair) => pair.map(encodeURIComponent).join('='))
  return `#/${route}${pairs.length ? `?${pairs.join('&')}` : ''}`
}

/** While the app is developed, its internal pages open by address like any other. */
const internal = ({ meta }: PageConfig) => !import.meta.env.DEV && meta.isInternal

/** The address that a browser shows, and keeps in its history for whoever uses it next. */
export function shownAddress({ config, query }: { config: PageConfig; query: Query }): string {
  return writeAddress(config.path, internal(config) ? {} : query)
}

/**
 * Where an address leads that may come from outside the app, or a link such as "/pages/community/detail/index?id=3" from
 * the server: home in place of an internal page.
 */
export function readLink(text: string, home: Route = entryPagePath): ReturnType<typeof readAddress> {
  const target = readAddress(text)
  const closed = target && internal(target.config)
  if (closed === true) return readAddress(home)
  return closed ? { ...target, query: {} } : target
}

/** Reads what the app itself has written. */
export function readAddress(text: string): { config: PageConfig; query: Query } | undefined {
  const [route = '', search = ''] = text.replace(/^#?\/?/, '').split(/\?(.*)/s)
  const config = findPage(route)
  if (!config) return
  const pairs = search
    .split('&')
    .filter(Boolean)
    .map((pair) => pair.split(/=(.*)/s).slice(0, 2).map(decoded))
  return { config, query: Object.fromEntries(pairs.map(([key = '', value = '']) => [key, value])) }
}

function decoded(text: string): string {
  try {
    return decodeURIComponent(text)
  } catch {
    // A hand-written link may hold a bare "%".
    return text
  }
}
