declare global {
  // Set by the phone shell before any script of the app runs.
  var Capacitor: { isNativePlatform?: () => boolean; getPlatform?: () => string } | undefined
}

export type Runtime = 'app' | 'browser' | 'embedded'

/** True inside the phone app. Plugins are imported only then, so that a browser never loads them. */
export const inShell: boolean = globalThis.Capacitor?.isNativePlatform?.() === true

/** `embedded` is a page of the website inside a frame of the app. */
export function runtime(): Runtime {
  if (window.parent !== window) return 'embedded'
  return inShell ? 'app' : 'browser'
}
