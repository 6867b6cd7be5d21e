import { registerPlugin } from '@capacitor/core'

/** The Android app's own, in `android/`: the clipboard's plugin cannot mark a text as secret. */
export const SecretClipboard = registerPlugin<{ write: (text: { string: string }) => Promise<void> }>(
  'SecretClipboard',
)
