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
