import type { CapacitorConfig } from '@capacitor/cli'
import { loadEnv } from 'vite'

const settings = loadEnv('production', '.')

/** Android's log would have all that it receives. The types don't know that this can be turned off. */
const push = { appKey: settings.VITE_JPUSH_APP_KEY ?? '', debugMode: false }

const config: CapacitorConfig = {
  appId: 'com.quvimora.app',
  appName: 'Quvimora',
  webDir: 'dist',
  backgroundColor: '#ffffff',
  android: { minWebViewVersion: 88 },
  // On an older web view this leaves out the launch screen, so that the member can read what the page says of it.
  server: { errorPath: 'index.html' },
  plugins: {
    // The app hides it once its first page has drawn.
    SplashScreen: {
      launchAutoHide: false,
      backgroundColor: '#ffffff',
      showSpinner: true,
      spinnerColor: '#6fe9ec',
    },
    SystemBars: { style: 'LIGHT', insetsHandling: 'native', initialViewportFitValueHint: 'cover' },
    // Updates come from the app's own server alone.
    CapacitorUpdater: { autoUpdate: false, statsUrl: '', channelUrl: '' },
    SocialLogin: { providers: { google: true, apple: true, facebook: false, twitter: false } },
    JPush: push,
  },
}

export default config
