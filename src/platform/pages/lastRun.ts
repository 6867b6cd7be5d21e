import { shallowRef, watchEffect } from 'vue'
import { getUserId } from '@/config/session'
import { LEFT_PAGES } from '@/config/storage'
import { exitApp, onAppState } from '../runtime'
import { inShell } from '../shell'
import { getStorageValue, removeStorageValue, setStorageValue } from '../storage'
import { writeAddress } from './address'
import { stack } from './stack'

/** What the next start of the app has to know to go on. */
export interface Run {
  /** Addresses of the pages that were open, bottom first. */
  pages: string[]
  /** Whose they are; empty for a visitor. */
  member: ReturnType<typeof getUserId>
}

interface LeftRun extends Run {
  leftAt: number
}

/**
 * Recording a video, taking a call or looking up a card number is done within this time (ms). Whoever comes back later
 * has something new in mind, and begins at the home page.
 */
const LONGEST_ABSENCE = 2 * 60 * 60 * 1000

export const currentRun = (): Run => ({
  pages: stack.value.map(({ config, query }) => writeAddress(config.path, query)),
  member: getUserId(),
})

/**
 * Browsers load a page anew that lay in the background for long, and phones end an app there: the run goes on, with the
 * pages it had. Not so when somebody has signed out or in meanwhile: whoever is here now would go on with what another
 * has typed or proved, or be signed out by the sign-in page.
 */
export function lastRun(): Run | undefined {
  const left = getStorageValue(LEFT_PAGES) as LeftRun | ''
  if (left && Date.now() - left.leftAt > LONGEST_ABSENCE) return
  const run = left || (history.state as Run | null)
  return run && (run.member || '') === getUserId() ? run : undefined
}

export const isReloaded = () => lastRun() !== undefined

let hasQuit = false

/**
 * Keeps the open pages of the phone app as long as it is not in front. What ends it before the member's eyes is a fault,
 * perhaps of the page on top, or the member has quit: then the next start is a new run.
 */
export function keepLeftRun(): void {
  const isAway = shallowRef(false)
  onAppState((inFront) => {
    hasQuit &&= !inFront
    isAway.value = !inFront && !hasQuit
  })
  if (inShell)
    watchEffect(() => {
      if (isAway.value) setStorageValue(LEFT_PAGES, { ...currentRun(), leftAt: Date.now() } satisfies LeftRun)
      else removeStorageValue(LEFT_PAGES)
    })
}

/** Where the system's back leads from the last page: out of the app, or of the website. */
export function quit(): void {
  hasQuit = true
  if (inShell) exitApp()
  else history.back()
}
