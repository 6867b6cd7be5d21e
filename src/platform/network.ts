import { inShell } from './shell'

/** Tells of every change of the connection for as long as the app runs. */
export function onNetwork(callback: (state: { isConnected: boolean }) => void): void {
  if (inShell) return void followPhone(callback)
  addEventListener('online', () => callback({ isConnected: true }))
  addEventListener('offline', () => callback({ isConnected: false }))
}

/** Android also reports on a network that is as before, such as each time the app comes back from a picker. */
async function followPhone(callback: (state: { isConnected: boolean }) => void): Promise<void> {
  const { Network } = await import('@capacitor/network')
  let last = await Network.getStatus()
  await Network.addListener('networkStatusChange', (status) => {
    const isNews = status.connected !== last.connected || status.connectionType !== last.connectionType
    last = status
    if (isNews) callback({ isConnected: status.connected })
  })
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
