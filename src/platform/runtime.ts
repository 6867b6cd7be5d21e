import { name, version } from '../../package.json'
import { systemText } from './locale'
import { confirm, loading, toast } from './notice'
import { phoneUri } from './phoneFiles'
import { inShell } from './shell'
import { untilInFront } from './silence'
import { sleep } from './sleep'
import { system } from './system'
import { bridge } from './webView/bridge'

/** An update package replaces the pages with their version; the phone's package manager only knows the shell's. */
export function appInfo(): { version: string; name: string } {
  return { version, name }
}

export async function lockPortrait(): Promise<void> {
  if (!inShell) return
  const { ScreenOrientation } = await import('@capacitor/screen-orientation')
  await ScreenOrientation.lock({ orientation: 'portrait-primary' })
}

/** Ends the launch screen. An update package that never gets this far is taken back at the next start. */
export async function hideSplash(): Promise<void> {
  if (!inShell) return bridge.drawn()
  const { SplashScreen } = await import('@capacitor/splash-screen')
  const { CapacitorUpdater } = await import('@capgo/capacitor-updater')
  await Promise.all([SplashScreen.hide(), CapacitorUpdater.notifyAppReady()])
}

/** Tells when the app comes to the front and when it leaves it. */
export function onAppState(callback: (inFront: boolean) => void): void {
  if (bridge.embedded) return bridge.onShown(callback)
  document.addEventListener('visibilitychange', () => callback(document.visibilityState === 'visible'))
}

/** Follows the back key until the function that it gives is called. */
export function onBackKey(callback: () => void): () => void {
  if (!inShell) return () => {}
  const listening = import('@capacitor/app').then(({ App }) => App.addListener('backButton', callback))
  return () => void listening.then((listener) => listener.remove())
}

export function exitApp(): void {
  if (inShell) void import('@capacitor/app').then(({ App }) => App.exitApp())
}

/** A page's file can be gone because a newer version of the site has taken its place; offline a reload would lose all. */
export async function reloadSite(): Promise<boolean> {
  const reply = await fetch(location.pathname, { cache: 'no-store' }).catch(() => undefined)
  if (reply?.ok) location.reload()
  return reply?.ok === true
}

/**
 * A part of the app that a tap needs. Most browsers never ask again for a file that once did not come; where the site does
 * not answer either, the member is told.
 */
export function loadPart<Part>(files: Promise<Part>): Promise<Part> {
  const part = files.catch(async (error: unknown) => {
    if (!(await reloadSite())) toast(systemText('lost'))
    throw error
  })
  return loading.during(part)
}

/** The web, the App Store and the companion app. Many addresses come from the server, and none may run as a script. */
const OUTSIDE = /^(https?|itms-apps|ostravine):/i

/** Opens an address outside the app: a page in the phone's browser, or another app. Rejects when nothing takes it. */
export async function openUrl(url: string): Promise<void> {
  if (!OUTSIDE.test(url)) throw { errMsg: 'openUrl:fail unknown kind of address' }
  if (inShell) {
    const { AppLauncher } = await import('@capacitor/app-launcher')
    const { completed } = await AppLauncher.openUrl({ url })
    if (!completed) throw { errMsg: 'openUrl:fail' }
  } else if (/^https?:/i.test(url)) {
    // A browser opens no window long after the tap that asked for it.
    if (!openWindow(url) && (await confirm({ text: systemText('openPage') }))) openWindow(url)
  } else {
    location.href = url
    // A browser tells nothing about other apps, but one that opened covers this page.
    await sleep(2000)
    if (document.visibilityState === 'visible') throw { errMsg: 'openUrl:fail' }
  }
}

/** Sends the browser to another address, in place of the website or to download a file. */
export function leaveTo(url: string): void {
  if (!OUTSIDE.test(url)) throw { errMsg: 'leaveTo:fail unknown kind of address' }
  location.href = url
}

function openWindow(url: string): boolean {
  const opened = window.open(url)
  if (opened) opened.opener = null
  return opened !== null
}

/** Hands a downloaded Android package to the system, which asks the member before it installs. */
export async function installApk(path: string): Promise<void> {
  if (!inShell || system().os !== 'android') throw { errMsg: systemText('noInstaller') }
  const { FileOpener } = await import('@capacitor-community/file-opener')
  // Nothing opens from the background, and nobody is told.
  await untilInFront()
  await FileOpener.open({ filePath: phoneUri(path), contentType: 'application/vnd.android.package-archive' })
}
