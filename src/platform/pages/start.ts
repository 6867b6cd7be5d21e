import { watch, watchEffect } from 'vue'
import { findPage, type Route } from '@/app/pages'
import { isSaving, ownAnswered } from '@/config/service/changes'
import { loading, notices } from '../notice'
import { onAppState, onBackKey } from '../runtime'
import { runtime } from '../shell'
import { bridge } from '../webView/bridge'
import { readAddress, readLink, shownAddress } from './address'
import { topLayer } from './hooks'
import { currentRun, keepLeftRun, lastRun, quit, type Run } from './lastRun'
import { back, open, openTab, relaunch, setInFront, stack, start } from './stack'

/** What an entry of the browser's history knows. */
interface Place extends Run {
  /** Entries of the app beneath it. */
  at: number
}

/**
 * Opens the pages that the address names, else the entry page, and follows the system's back from then on.
 * Resolves when the first page has drawn.
 */
export function startPages(entry: Route): Promise<void> {
  const place = history.state as Place | null
  const run = lastRun()
  const named = run ? run.pages.map(readAddress) : place ? [] : [readLink(location.hash, entry)]
  const [bottom = { config: findPage(entry), query: {} }, ...above] = named.filter(
    (page) => page !== undefined,
  )
  if (!bottom.config) throw new Error(`No such page: ${entry}`)
  start(bottom.config, bottom.query)
  above.forEach(({ config, query }) => open(config.path, query))
  if (run) for (const page of stack.value) page.isRestored = true
  const drawn = new Promise<void>((resolve) =>
    watch(
      () => stack.value.at(-1)?.ready,
      (ready) => ready && resolve(),
    ),
  )
  onAppState(setInFront)
  keepLeftRun()
  onBackKey(() => userBack() || quit())
  if (bridge.embedded) followHost()
  followHistory(place)
  return drawn
}

/** The app around a frame closes its page on the system's back, unless the frame has something to do first. */
function followHost(): void {
  const tell = () => {
    const { back, close } = stack.value.at(-1)?.hooks ?? {}
    bridge.awaitBack(
      topLayer() !== undefined || Boolean(back?.size) || isSaving.value,
      [...(close ?? [])].some((hook) => hook()),
    )
  }
  watchEffect(tell)
  bridge.beforeLeaving(
    () => (isSaving.value ? loading.during(ownAnswered()) : undefined),
    () => notices.toast?.text,
  )
  bridge.onBack(() => {
    userBack()
    tell()
  })
}

/**
 * Browsers tell of a back only when it has happened, so there is an entry in the history for each open page, above a
 * floor on which the back from the last page lands. They are added as the pages open: a browser passes over entries
 * that were made without a tap. What the app itself closes leaves its entry there for the next page.
 */
function followHistory(place: Place | null): void {
  let at = place?.at ?? 0
  let isReturning = false

  function write() {
    // Read first: the effect must go on following the pages.
    const run = currentRun()
    const address = stack.value.map(shownAddress).at(-1)
    if (isReturning) return
    // A frame shares its history with the page around it and must not add to it.
    if (runtime() !== 'browser' || at >= run.pages.length) history.replaceState({ at, ...run }, '', address)
    else while (at < run.pages.length) history.pushState({ at: ++at, ...run }, '', address)
  }

  if (!place) history.replaceState({ at, pages: [], member: '' }, '')
  watchEffect(write)
  if (runtime() !== 'browser') return

  addEventListener('popstate', ({ state }: { state: Place | null }) => {
    isReturning = false
    if (!state) {
      at += 1
      followTypedAddress()
      return write()
    }
    const isBack = state.at < at
    at = state.at
    if (!isBack) return write()
    if (!userBack()) history.go(-at || -1)
    else if (at < stack.value.length) {
      // A page has held itself open, or only a popup has closed.
      isReturning = true
      history.forward()
    } else write()
  })
}

function followTypedAddress(): void {
  const target = readLink(location.hash)
  if (!target) return
  if (target.config.meta.isTabBar) openTab(target.config.path)
  else relaunch(target.config.path, target.query)
}

/** The system's back key or gesture, and the arrow of the platform's bar. Answers false when all is closed. */
export function userBack(): boolean {
  const layer = topLayer()
  layer?.close()
  return layer !== undefined || back(1, 'user')
}
