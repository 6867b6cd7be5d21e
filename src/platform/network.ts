import { inShell } from './shell'

/** Tells of every change of the connection for as long as the app runs. */
export function onNetwork(callback: (state: { isConnected: boolean }) => void): void {
  if (inShell) {
    void import('@capacitor/network').then(({ Network }) =>
      Network.addListener('networkStatusChange', ({ connected }) => callback({ isConnected: connected })),
    )
  } else {
    addEventListener('online', () => callback({ isConnected: true }))
    addEventListener('offline', () => callback({ isConnected: false }))
  }
}

/** Whether the member has told the phone to use little data; an iPhone does not say. */
export const savesData = (): boolean =>
  (navigator as { connection?: { saveData?: boolean } }).connection?.saveData === true

/** Waits until the page has loaded nothing for so many milliseconds. */
export function untilQuiet(time: number): Promise<void> {
  return new Promise((resolve) => {
    let end = 0
    const observer = new PerformanceObserver(wait)
    function wait() {
      clearTimeout(end)
      end = window.setTimeout(() => {
        observer.disconnect()
        resolve()
      }, time)
    }
    observer.observe({ type: 'resource' })
    wait()
  })
}
