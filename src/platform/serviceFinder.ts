import { registerPlugin, type Plugin } from '@capacitor/core'

/** The Android app's own, in `android/`. A search ends the one before. */
export const ServiceFinder = registerPlugin<
  Plugin & { start: (options: { type: string }) => Promise<void>; stop: () => Promise<void> }
>('ServiceFinder')
