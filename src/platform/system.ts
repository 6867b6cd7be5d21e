import { inShell, runtime, type Runtime } from './shell'
import { getStorageValue, setStorageValue } from './storage'

export interface System {
  os: 'ios' | 'android' | 'other'
  osTitle: string
  /** As the system writes it, for example "zh-CN". */
  language: string
  runtime: Runtime
  /** The App Store's rules hold: Apple alone is paid, and some rows stay hidden. A website on an iPhone is free of them. */
  appStore: boolean
}

const TITLES = { ios: 'iOS', android: 'Android', other: '' }

export function system(): System {
  const os = operatingSystem()
  return {
    os,
    osTitle: TITLES[os],
    language: navigator.language,
    runtime: runtime(),
    appStore: os === 'ios' && runtime() === 'app',
  }
}

function operatingSystem(): System['os'] {
  const agent = navigator.userAgent
  if (/android/i.test(agent)) return 'android'
  // An iPad calls itself a Mac, but no Mac has a touch screen.
  if (/iphone|ipad|ipod/i.test(agent) || (/macintosh/i.test(agent) && navigator.maxTouchPoints > 1))
    return 'ios'
  return 'other'
}

/** Browsers don't know their phone from others: each gets an id of its own. */
const BROWSER_ID = 'browserId'

/** By what servers tell this phone from others, and what members call such a phone. */
export async function device(): Promise<{ id: string; model: string }> {
  if (inShell) {
    const { Device } = await import('@capacitor/device')
    const [{ identifier }, { model }] = await Promise.all([Device.getId(), Device.getInfo()])
    return { id: identifier, model }
  }
  if (!getStorageValue(BROWSER_ID)) setStorageValue(BROWSER_ID, crypto.randomUUID())
  const [model = ''] = /iPhone|iPad|Android|Macintosh|Windows|Linux/.exec(navigator.userAgent) ?? []
  return { id: getStorageValue(BROWSER_ID) as string, model }
}

/** The member has asked the phone to move less on the screen. */
export const wantsLessMotion = () => matchMedia('(prefers-reduced-motion: reduce)').matches

/** Sizes in CSS pixels. */
export function windowInfo(): { width: number; height: number; statusBar: number; safeBottom: number } {
  const probe = document.body.appendChild(document.createElement('div'))
  probe.style.cssText = 'position:fixed;visibility:hidden;padding:var(--safe-top) 0 var(--safe-bottom)'
  const { paddingTop, paddingBottom } = getComputedStyle(probe)
  probe.remove()
  return {
    width: innerWidth,
    height: innerHeight,
    statusBar: parseFloat(paddingTop) || 0,
    safeBottom: parseFloat(paddingBottom) || 0,
  }
}

/** Lets the member feel that something is held, on phones that can. */
export const vibrate = () => void navigator.vibrate?.(15)
