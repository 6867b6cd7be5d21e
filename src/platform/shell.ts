import { bridge } from './webView/bridge'

declare global {
  // Set by the phone shell before any script of the app runs.
  var Capacitor: { isNativePlatform?: () => boolean } | undefined
}

export type Runtime = 'app' | 'browser' | 'embedded'

/** True inside the phone app. Plugins are imported only then, so that a browser never loads them. */
export const inShell: boolean =
  window.parent === window && globalThis.Capacitor?.isNativePlatform?.() === true

/** `embedded` is a page of the website inside a frame of the app; known once the app has been met. */
export function runtime(): Runtime {
  if (bridge.embedded) return 'embedded'
  return inShell ? 'app' : 'browser'
}
