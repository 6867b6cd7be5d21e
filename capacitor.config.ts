import type { CapacitorConfig } from '@capacitor/cli'

const config: CapacitorConfig = {
  appId: 'com.quvimora.app',
  appName: 'Quvimora',
  webDir: 'dist',
  backgroundColor: '#ffffff',
  plugins: {
    // The app hides it once its first page has drawn.
    SplashScreen: {
      launchAutoHide: false,
      backgroundColor: '#ffffff',
      showSpinner: true,
      spinnerColor: '#6fe9ec',
    },
    StatusBar: { style: 'LIGHT', backgroundColor: '#ffffff' },
    // Updates come from the app's own server alone.
    CapacitorUpdater: { autoUpdate: false, statsUrl: '', channelUrl: '' },
    SocialLogin: { providers: { google: true, apple: true, facebook: false, twitter: false } },
  },
}

export default config
