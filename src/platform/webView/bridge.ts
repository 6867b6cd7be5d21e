import type { Route } from '@/app/pages'
import type { QueryInput } from '../pages/address'

/** Asks the app's page around the frame to close. */
export interface WebViewMessage {
  action: 'goBack'
  tabTitle?: string
}

/** What a page of the website in a frame tells the app around it. A way out takes along what its member is just reading. */
export type FrameMessage = { toast?: string } & (
  | { kind: 'hello' }
  | { kind: 'drawn' }
  | { kind: 'message'; message: WebViewMessage }
  | { kind: 'open' | 'replace' | 'relaunch' | 'openTab'; route: Route; query?: QueryInput }
  | { kind: 'back' }
  | { kind: 'awaitBack'; awaited: boolean; isAtStake?: boolean }
)

/** The app's answer to a page that greets it. Apps from before say nothing of the member. */
interface Welcome {
  kind: 'welcome'
  safeTop: number
  safeBottom: number
  shown: boolean
  isSaving?: boolean
  token?: string
  /** The member's setting. */
  language?: string
}

/** What the app tells the page in its frame; once more when it is no longer saving anything. */
export type HostMessage =
  | Welcome
  | { kind: 'shown'; shown: boolean; isSaving?: boolean }
  | { kind: 'message'; message: object }
  | { kind: 'back' }

/** Only the app frames the website: from the phone on Android and iOS, or from the website itself. */
const HOSTS = [location.origin, 'https://localhost', 'capacitor://localhost']

let host = ''
let isHostShown = true
let hostSaves: Promise<void> | undefined
let endHostSaves = () => {}
let saved: () => Promise<unknown> | undefined = () => undefined
let said: () => string | undefined = () => undefined
let isLeaving = false
const unread: object[] = []
const messageListeners = new Set<(message: object) => void>()
const shownListeners = new Set<(shown: boolean) => void>()
const backListeners = new Set<() => void>()

/**
 * The way of a page in a frame to the app around it, without which none of this does anything. Pages move the app's
 * pages as they would their own, with `@/platform/pages`, which comes here for `open` and its kin.
 */
export const bridge = {
  get embedded(): boolean {
    return host !== ''
  },
  post: (message: WebViewMessage) => leadOut({ kind: 'message', message }),
  /** Messages wait for the first listener. Answers how to stop listening. */
  onMessage(listener: (message: object) => void): () => void {
    messageListeners.add(listener)
    unread.splice(0).forEach(listener)
    return () => messageListeners.delete(listener)
  },
  open: (route: Route, query?: QueryInput) => leadOut({ kind: 'open', route, query }),
  replace: (route: Route, query?: QueryInput) => leadOut({ kind: 'replace', route, query }),
  relaunch: (route: Route, query?: QueryInput) => leadOut({ kind: 'relaunch', route, query }),
  openTab: (route: Route) => leadOut({ kind: 'openTab', route }),
  back: () => leadOut({ kind: 'back' }),
  /** `wait` gives what a way out of this frame has to wait for, if anything; `toast` what its member is reading then. */
  beforeLeaving(wait: typeof saved, toast: typeof said): void {
    saved = wait
    said = toast
  },
  drawn: () => send({ kind: 'drawn' }),
  /** Tells when the app's page around the frame is covered or leaves the front, and when it comes back. */
  onShown(listener: (shown: boolean) => void): void {
    shownListeners.add(listener)
    if (!isHostShown) listener(false)
  },
  /** What the app's other pages were saving when this one was shown, as long as it has not been answered. */
  get hostSaves(): Promise<void> | undefined {
    return hostSaves
  },
  /**
   * The system's back reaches only the app, which hands on the next one as long as something here awaits it. A notification
   * leads away from there too, so the app asks about a recording that is at stake here.
   */
  awaitBack: (awaited: boolean, isAtStake: boolean) => send({ kind: 'awaitBack', awaited, isAtStake }),
  onBack(listener: () => void): void {
    backListeners.add(listener)
  },
}

/**
 * Greets the app around this page and gives its answer, or nothing where there is none. In anybody else's frame the
 * website only offers to open in a window of its own: a page around it could lead the member to tap on what it
 * hides.
 */
export async function meetHost(): Promise<Partial<Welcome>> {
  if (window.parent === window) return {}
  offerWindow()
  return new Promise((resolve) => {
    addEventListener('message', ({ source, origin, data }: MessageEvent<HostMessage>) => {
      if (source !== window.parent || !HOSTS.includes(origin)) return
      host = origin
      receive(data)
      if (data.kind === 'welcome') resolve(data)
    })
    // The one message that anybody may read.
    window.parent.postMessage({ kind: 'hello' } satisfies FrameMessage, '*')
  })
}

/** The first page takes its place; the app shows a frame only when that has drawn. */
function offerWindow(): void {
  const link = document.createElement('a')
  link.href = location.href
  link.target = '_blank'
  link.textContent = document.title
  link.style.cssText = 'display: block; padding: 40vh 0; text-align: center'
  document.getElementById('app')?.replaceChildren(link)
}

function receive(data: HostMessage): void {
  if (data.kind === 'message') {
    if (messageListeners.size) messageListeners.forEach((listener) => listener(data.message))
    else unread.push(data.message)
  } else if (data.kind === 'back') {
    backListeners.forEach((listener) => listener())
  } else {
    if (data.kind === 'welcome') welcomed(data)
    followHostSaves(data.isSaving)
    isHostShown = data.shown
    shownListeners.forEach((listener) => listener(data.shown))
  }
}

function followHostSaves(isSaving = false): void {
  if (isSaving) hostSaves ??= new Promise((resolve) => (endHostSaves = resolve))
  else {
    hostSaves = undefined
    endHostSaves()
  }
}

/** A frame knows nothing of the phone's status bar and home bar. */
function welcomed({ safeTop, safeBottom }: Welcome): void {
  document.documentElement.style.setProperty('--safe-top', `${safeTop}px`)
  document.documentElement.style.setProperty('--safe-bottom', `${safeBottom}px`)
}

/**
 * What a frame is still saving dies with it, and the app's next page does not know of it. So the first way out waits; a second
 * one insists.
 */
function leadOut(message: FrameMessage): void {
  const leave = () => send({ ...message, toast: said() })
  const waiting = isLeaving ? undefined : saved()
  if (!waiting) return leave()
  isLeaving = true
  void waiting.then(() => {
    isLeaving = false
    leave()
  })
}

function send(message: FrameMessage): void {
  if (host) window.parent.postMessage(plain(message), host)
}

/** Pages hand over reactive records, which no window takes from another. */
export function plain<T extends object>(message: T): T {
  return JSON.parse(JSON.stringify(message)) as T
}
