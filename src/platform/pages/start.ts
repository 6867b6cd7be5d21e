import { watch, watchEffect } from 'vue'
import { findPage, type Route } from '@/app/pages'
import { exitApp, onAppState, onBackKey } from '../runtime'
import { inShell, runtime } from '../shell'
import { readAddress, writeAddress } from './address'
import { closeTopLayer } from './hooks'
import { back, openTab, relaunch, setInFront, stack, start } from './stack'

/**
 * Browsers cannot refuse a back, so the app keeps one spare entry in the history: a back lands on the floor
 * beneath it, the spare is put back, and the app's own stack decides what closes.
 */
const FLOOR = 'floor'
const SPARE = 'spare'

/**
 * Opens the page that the address names, else the entry page, and follows the system's back from then on.
 * Resolves when the first page has drawn.
 */
export function startPages(entry: Route): Promise<void> {
  const target = readAddress(location.hash) ?? { config: findPage(entry), query: {} }
  if (!target.config) throw new Error(`No such page: ${entry}`)
  start(target.config, target.query)
  const drawn = new Promise<void>((resolve) =>
    watch(
      () => stack.value.at(-1)?.ready,
      (ready) => ready && resolve(),
    ),
  )
  onAppState(setInFront)
  onBackKey(userBack)
  watchEffect(() => {
    const top = stack.value.at(-1)
    if (top) history.replaceState(history.state, '', writeAddress(top.config.path, top.query))
  })
  // A frame shares its history with the page around it and must not add to it.
  if (runtime() !== 'browser') return drawn
  if (history.state !== SPARE) {
    history.replaceState(FLOOR, '')
    history.pushState(SPARE, '')
  }
  addEventListener('popstate', (event) => {
    if (event.state === FLOOR) {
      history.pushState(SPARE, '', location.href)
      userBack()
    } else if (event.state === SPARE) {
      userBack()
    } else {
      followTypedAddress()
    }
  })
  return drawn
}

function followTypedAddress(): void {
  const target = readAddress(location.hash)
  history.replaceState(SPARE, '')
  if (!target) return
  if (target.config.meta.isTabBar) openTab(target.config.path)
  else relaunch(target.config.path, target.query)
}

/** The system's back key or gesture, and the arrow of the platform's bar. */
export function userBack(): void {
  if (closeTopLayer() || back(1, 'user')) return
  if (inShell) exitApp()
  else history.go(-2)
}
