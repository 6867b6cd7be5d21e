/*
 * Holds the start of the Android app until the member has agreed, with a small Vue app of its own
 * that is removed afterwards.
 */
import { createApp, h } from 'vue'
import { exitApp, hideSplash, onBackKey } from '@/platform/runtime'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import { system } from '@/platform/system'

const CONSENT = 'privacyConsent'

/** Android's stores want the member's consent before the app does anything; it is asked for once. */
export async function askPrivacyConsent(): Promise<void> {
  const { os, runtime } = system()
  if (os !== 'android' || runtime !== 'app' || getStorageValue(CONSENT)) return
  void hideSplash()
  // Listens before the dialog is loaded, so the back key already works during the import.
  const stopListening = onBackKey(exitApp)
  const { default: PrivacyConsent } = await import('./frame/PrivacyConsent.vue')
  const host = document.body.appendChild(document.createElement('div'))
  await new Promise<void>((resolve) => {
    const answer = (accepted: boolean) => {
      // Nothing is stored and the promise stays open: the caller does not go on, and the next
      // start asks again.
      if (!accepted) return exitApp()
      setStorageValue(CONSENT, true)
      stopListening()
      app.unmount()
      host.remove()
      resolve()
    }
    const app = createApp(() => h(PrivacyConsent, { onAnswer: answer }))
    app.mount(host)
  })
}
