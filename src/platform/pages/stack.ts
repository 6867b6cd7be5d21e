import { shallowReactive, shallowRef } from 'vue'
import { entryPagePath, findPage, type PageConfig, type Route } from '@/app/pages'
import { bridge } from '../webView/bridge'
import type { Question } from './question'
import { asQuery, readLink, type Query, type QueryInput } from './address'

/** How a back was asked for: by the system's key or gesture and the platform's bar, or by the page's own code. */
interface BackEvent {
  from: 'user' | 'code'
}

export interface PageHooks {
  load: (query: Query) => void
  show: () => void
  hide: () => void
  unload: () => void
  pullDown: () => void
  scroll: (top: number) => void
  /** Answering true holds the page open. */
  back: (event: BackEvent) => boolean
  /** Gives the question whether the page may close, as long as something would be lost with it. */
  close: () => (() => Promise<boolean>) | undefined
}

type HookLists = { [Name in keyof PageHooks]: Set<PageHooks[Name]> }

/** One mounted page. Covered pages stay alive beneath the top one. */
export interface OpenPage {
  readonly id: number
  readonly config: PageConfig
  /** What a page writes into it survives a reload, and stands in its address unless the page is internal. */
  query: Query
  readonly hooks: HookLists
  /** Its component is mounted, so that its hooks can run. */
  ready: boolean
  /** On top of the stack while the app is in front. */
  shown: boolean
  refreshing: boolean
  /** Opened again by a browser that has loaded the app anew: what the page did at first is done. */
  isRestored?: boolean
  title?: string
  /** All of it, where its layers lie. */
  frame?: HTMLElement
  scroller?: HTMLElement
  /** What the member is asked now. */
  question?: Question
}

/** Bottom first. The bottom is a tab page, or the page that a relaunch or a direct address left alone. */
export const stack = shallowRef<OpenPage[]>([])
/** Tab pages live on while another tab is shown. */
const tabs = shallowRef<OpenPage[]>([])
/** How the last change of page moves on the screen. */
export const motion = shallowRef<'push' | 'pop' | 'none'>('none')

/** Every page to draw, always in the same order: an element that is moved loses what was scrolled in it. */
export function alivePages(): OpenPage[] {
  return [...tabs.value, ...stack.value.filter((page) => !tabs.value.includes(page))]
}

let lastId = 0
let inFront = true
let waiting: (() => void)[] | undefined = []

function createPage(config: PageConfig, query: Query): OpenPage {
  const hooks: HookLists = {
    load: new Set(),
    show: new Set(),
    hide: new Set(),
    unload: new Set(),
    pullDown: new Set(),
    scroll: new Set(),
    back: shallowReactive(new Set()),
    close: shallowReactive(new Set()),
  }
  return shallowReactive({
    id: ++lastId,
    config,
    query,
    hooks,
    ready: false,
    shown: false,
    refreshing: false,
  })
}

/** Opens the first page; what was asked for until then follows at once. */
export function start(config: PageConfig, query: Query): void {
  const early = waiting ?? []
  waiting = undefined
  alone(config, query)
  early.forEach((navigate) => navigate())
}

/** An opened notification can ask for a page before the first one stands. */
function whenStarted(navigate: () => void): void {
  if (waiting) waiting.push(navigate)
  else navigate()
}

/** Every change of page goes through here: who is covered hears `hide`, who is gone `unload`, the new top `show`. */
function change(how: typeof motion.value, nextStack: OpenPage[], nextTabs = tabs.value): void {
  const before = alivePages()
  leaveField()
  motion.value = how
  stack.value = nextStack
  tabs.value = nextTabs
  const after = alivePages()
  const top = nextStack.at(-1)
  for (const page of before) if (page !== top && after.includes(page)) setShown(page, false)
  for (const page of before.reverse()) if (!after.includes(page)) unload(page)
  if (top) setShown(top, inFront)
}

/** The keyboard of a field beneath would cover what opens, and still type there. */
export function leaveField(): void {
  if (document.activeElement instanceof HTMLElement) document.activeElement.blur()
}

function setShown(page: OpenPage, shown: boolean): void {
  if (page.shown === shown) return
  page.shown = shown
  if (page.ready) page.hooks[shown ? 'show' : 'hide'].forEach((hook) => hook())
}

function unload(page: OpenPage): void {
  page.shown = false
  page.question?.answer()
  if (page.ready) page.hooks.unload.forEach((hook) => hook())
}

/** The page's component is mounted: it can hear now that it is shown. */
export function setReady(page: OpenPage): void {
  page.ready = true
  if (page.shown) page.hooks.show.forEach((hook) => hook())
}

/** The app came to the front, or left it. */
export function setInFront(front: boolean): void {
  inFront = front
  const top = stack.value.at(-1)
  if (top) setShown(top, front)
}

function alone(config: PageConfig, query: Query): void {
  const page = createPage(config, query)
  change('none', [page], config.meta.isTabBar ? [page] : [])
}

// A page of the website in a frame is one of the app around it, which opens the others too.

/** Opens a page on top. A tab's page is never opened so: see `openTab`. */
export function open(route: Route, query?: QueryInput): void {
  if (bridge.embedded) return bridge.open(route, query)
  whenStarted(() => {
    const config = findPage(route)
    if (config && !config.meta.isTabBar) change('push', [...stack.value, createPage(config, asQuery(query))])
  })
}

/** Opens a page in place of the top `n`, also of a tab's page, which is then built anew the next time. */
export function replace(route: Route, query?: QueryInput, n = 1): void {
  if (bridge.embedded) return bridge.replace(route, query)
  whenStarted(() => {
    const config = findPage(route)
    if (!config || config.meta.isTabBar) return
    const replaced = stack.value.slice(-n)
    change(
      'none',
      [...stack.value.slice(0, -n), createPage(config, asQuery(query))],
      tabs.value.filter((page) => !replaced.includes(page)),
    )
  })
}

/** Switches to a tab and closes every page above the tabs. */
export function openTab(route: Route): void {
  if (bridge.embedded) return bridge.openTab(route)
  whenStarted(() => {
    const config = findPage(route)
    if (!config?.meta.isTabBar) return
    const open = tabs.value.find((page) => page.config === config)
    const page = open ?? createPage(config, {})
    change(stack.value.length > 1 ? 'pop' : 'none', [page], open ? tabs.value : [...tabs.value, page])
  })
}

/**
 * The same for a tap that does not come from the page on top, such as one on a notification: each page that would take
 * something of the member's along comes to the top first and asks. What the member is asked already comes before.
 */
export async function leadToTab(route: Route): Promise<void> {
  const pages = stack.value
  for (let at = pages.length - 1; at >= 0; at--) {
    const page = pages[at]!
    // Tabs live on. A copy of the page above holds the same, and that has asked.
    if (page.config.meta.isTabBar || page.config === pages[at + 1]?.config) continue
    // What opened last, such as a drawer, asks first: the page saves what that gives it.
    for (const hook of [...page.hooks.close].reverse()) {
      const mayClose = hook()
      if (!mayClose) continue
      if (stack.value.at(-1) !== page) change('pop', pages.slice(0, at + 1))
      if (page.question || !(await mayClose()) || stack.value.at(-1) !== page) return
    }
  }
  openTab(route)
}

/** Closes everything, the tabs included, and opens a page alone. */
export function relaunch(route: Route, query?: QueryInput): void {
  if (bridge.embedded) return bridge.relaunch(route, query)
  whenStarted(() => {
    const config = findPage(route)
    if (config) alone(config, asQuery(query))
  })
}

/** What covered pages hold is no longer the business of who has the phone: they are built anew when they show again. */
export function renewCovered(): void {
  const top = stack.value.at(-1)
  const renewed = new Map<OpenPage, OpenPage>()
  for (const page of alivePages()) if (page !== top) renewed.set(page, createPage(page.config, page.query))
  const renew = (page: OpenPage) => renewed.get(page) ?? page
  change('none', stack.value.map(renew), tabs.value.map(renew))
}

/** Follows a link text that names a route, such as the server's "/pages/community/detail/index?id=3". */
export function openLink(link: string): void {
  const target = readLink(link)
  if (!target) return
  if (target.config.meta.isTabBar) openTab(target.config.path)
  else open(target.config.path, target.query)
}

/**
 * Closes `n` pages, but never the bottom one, unless the top page holds itself open. Beneath the bottom page of a
 * frame lies the app around it; a page that a browser opened by its address goes back to the entry page. Answers
 * false when there was nothing to close.
 */
export function back(n = 1, from: BackEvent['from'] = 'code'): boolean {
  const top = stack.value.at(-1)
  // Every hook is asked: the side effect of one must not depend on the answer of another.
  const held = [...(top?.hooks.back ?? [])].map((hook) => hook({ from }))
  if (held.includes(true)) return true
  if (stack.value.length < 2) {
    if (bridge.embedded) bridge.back()
    else if (from === 'code' && !top?.config.meta.isQuit) openTab(entryPagePath)
    else return false
    return true
  }
  change('pop', stack.value.slice(0, Math.max(1, stack.value.length - n)))
  return true
}
