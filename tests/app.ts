import { configure, waitFor as waitAsUsual, within, type waitForOptions } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { afterEach, vi } from 'vitest'
import { createApp, ref, watch } from 'vue'
import AppView from '@/app/App.vue'
import { findPage, type Route } from '@/app/pages'
import { LANMSG, setLanguage } from '@/app/store'
import { forgetChanges } from '@/config/service/changes'
import { clearLoginData, setToken } from '@/config/session'
import { STORAGE, UNSAVED } from '@/config/storage'
import { loading, notices, toast } from '@/platform/notice'
import { relaunch, stack, type QueryInput } from '@/platform/pages'
import { asQuery } from '@/platform/pages/address'
import { setInFront, start, stack as openPages } from '@/platform/pages/stack'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import { bridge } from '@/platform/webView/bridge'
import { signIn } from '../dev-server/routes/session'
import { DEMO_SIGN_IN } from '../dev-server/seed/members'
import { findMember } from '../dev-server/world'
import { topPage } from './component'
import { pageError } from './pageError'
import { server } from './server'

configure({ asyncUtilTimeout: 20_000, getElementError: pageError })

/** The first opening of a page compiles it, which takes its time on a busy computer. */
const COMPILING = 90_000

/** Longer where a page has not opened by the end of the usual time. */
export async function waitFor<T>(check: () => T | Promise<T>, options?: waitForOptions): Promise<T> {
  try {
    return await waitAsUsual(check, options)
  } catch (failure) {
    if (openPages.value.at(-1)?.ready !== false) throw failure
    return waitAsUsual(check, { timeout: COMPILING, ...options })
  }
}

let isRunning = false

// A page that a test leaves open would go on in the next one, and so would its member.
afterEach(() => {
  if (isRunning) relaunch('pages/common/questons/index')
  clearLoginData()
  told.value = ''
})

/** Opens the app at a page, which stands alone, in Chinese unless told otherwise. */
export async function openPage(
  route: Route,
  query?: QueryInput,
  lan: 'zh-CN' | 'en' = 'zh-CN',
): Promise<void> {
  forgetToast()
  loading.hide()
  forgetChanges()
  setLanguage(lan)
  const config = findPage(route)
  if (!config) throw new Error(`No such page: ${route}`)
  if (isRunning) relaunch(route, query)
  else {
    start(config, asQuery(query))
    createApp(AppView).mount(document.body.appendChild(document.createElement('div')))
    isRunning = true
  }
  const check = () => {
    if (!openPages.value.at(-1)?.ready) throw new Error(`${route} does not stand yet`)
  }
  await waitAsUsual(check, { timeout: COMPILING })
}

/** As the app opens a page of the website in a frame. What that asks of the app around it from then on, it does itself. */
export async function openFramed(route: Route, query?: QueryInput): Promise<void> {
  const opened = openPage(route, query)
  const inFrame = vi.spyOn(bridge, 'embedded', 'get').mockReturnValue(true)
  await opened
  inFrame.mockRestore()
}

/** As on a phone that ends the app in the background: the page opens anew, with what it has kept until then. */
export async function reopenPage(route: Route, query?: QueryInput): Promise<void> {
  setInFront(false)
  const kept = getStorageValue(UNSAVED)
  relaunch('pages/common/questons/index')
  setStorageValue(UNSAVED, kept)
  setInFront(true)
  await openPage(route, query)
}

/** What AI works on is done when the test says so from now on, however slow the computer is. */
export const stopTime = () => void vi.useFakeTimers({ toFake: ['Date'] })

/** Gives the demo member a session on this phone. */
export const beSignedIn = () => signInAs(DEMO_SIGN_IN.userName)

export function signInAs(name: string): void {
  const member = findMember(server.world, name)
  if (!member) throw new Error(`No such member: ${name}`)
  setToken(signIn(server.world, member).token)
  setStorageValue(STORAGE.userId, member.id)
}

/** Queries for what the page on top shows. Those that wait look at another one too that opens meanwhile. */
export function page() {
  const queries = within(topPage())
  const all = queries as unknown as Record<string, (...what: unknown[]) => unknown>
  for (const name of Object.keys(all).filter((name) => name.startsWith('find'))) {
    const get = name.replace('find', 'get') as 'getByText'
    all[name] = (...what) => waitFor(() => within(topPage())[get](...(what as [string])))
  }
  return queries
}

/** Waits until the page on top shows this text; that page may be about to open. */
export const see = (text: string | RegExp) => waitFor(() => page().getByText(text))

/**
 * Taps what shows this text, once it is there, takes taps, and the page waits for no answer: only what leads out takes taps
 * then.
 */
export async function tap(text: string | RegExp): Promise<void> {
  const shown = await waitFor(() => {
    const found = page().getByText(text)
    if (found.closest('[class*=leave-active]')) throw new Error(`"${text}" is just fading away`)
    if (found.closest('button')?.disabled) throw new Error(`"${text}" takes no taps`)
    if (loading.over(openPages.value.at(-1))) throw new Error('The page waits for an answer')
    return found
  })
  // The test's document submits a form only when its button itself is clicked.
  await userEvent.click(shown.closest('button') ?? shown)
}

/** Types into the field with this placeholder, in place of what it held. */
export async function fill(placeholder: string, text: string): Promise<void> {
  const field = await waitFor(() => page().getByPlaceholderText(placeholder))
  await userEvent.clear(field)
  if (text) await userEvent.type(field, text)
}

/** Takes this option from the picker of the row that shows this text. */
export async function pick(row: string, option: string): Promise<void> {
  await tap(row)
  const offered = await waitFor(() => page().getByText(option, { selector: '.van-picker *' }))
  await userEvent.click(offered)
  await userEvent.click(within(offered.closest<HTMLElement>('.van-picker')!).getByText(LANMSG.confirm))
}

/** Types into the code boxes, in place of what they held: the last code that was sent, unless told otherwise. */
export async function typeCode(code?: string): Promise<void> {
  const boxes = await waitFor(() => page().getByLabelText(LANMSG.comEnterCode))
  await userEvent.clear(boxes)
  await userEvent.type(boxes, code ?? server.world.codes.at(-1)?.code ?? '')
}

/** Gives a file to the chooser that a page has opened. */
export async function pickFile(content: string, name: string): Promise<void> {
  const input = await waitFor(() => {
    const chooser = document.querySelector('input[type=file]')
    if (!chooser) throw new Error('No file is asked for')
    return chooser
  })
  Object.defineProperty(input, 'files', { value: [new File([content], name)] })
  input.dispatchEvent(new Event('change'))
}

/** The test's document reads no videos. One that a page asks about fails at once now, not after a long wait. */
export function failVideos(): void {
  const { prototype } = HTMLMediaElement
  vi.spyOn(prototype, 'src', 'set').mockImplementation(function (this: HTMLMediaElement, address) {
    this.setAttribute('src', address)
    queueMicrotask(() => this.onerror?.('no video'))
  })
}

/** What the app sends to this path of the server from now on. */
export function bodiesAt(path: string): unknown[] {
  const bodies: unknown[] = []
  const { fetch } = server
  server.fetch = async (request) => {
    if (new URL(request.url).pathname === path) bodies.push(await request.clone().json())
    return fetch(request)
  }
  return bodies
}

/** The paths at which the server is asked from now on. */
export function pathsAsked(): string[] {
  const paths: string[] = []
  const { fetch } = server
  server.fetch = (request) => {
    paths.push(new URL(request.url).pathname)
    return fetch(request)
  }
  return paths
}

/** What the member was told last. On a busy computer the toast has gone before a test looks. */
export const toastText = () => told.value

const told = ref('')
watch(
  () => notices.toast,
  (toast) => toast && (told.value = toast.text),
  { flush: 'sync' },
)

/** For a test that waits for the same words once more. */
export function forgetToast(): void {
  toast('')
  told.value = ''
}

/** The routes of the open pages, bottom first. */
export const routes = () => stack().map(({ route }) => route)
