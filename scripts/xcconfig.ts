// Prints what iOS has to know of the version and its deployment before the app runs, in Xcode's words. `npm run ios` keeps it in
// ios/deployment.xcconfig.
import { loadEnv } from 'vite'
import { version } from '../package.json'

const {
  VITE_WECHAT_APP_ID: wechatId,
  VITE_WECHAT_UNIVERSAL_LINK: link,
  VITE_GOOGLE_IOS_CLIENT_ID: googleId,
} = loadEnv('production', '.')

// The App Store takes no empty scheme or host: what is not in use gets one that nobody calls.
const settings = {
  MARKETING_VERSION: version,
  CURRENT_PROJECT_VERSION: version.replace(/\./g, ''),
  WECHAT_APP_ID: wechatId || 'com.quvimora.app',
  GOOGLE_URL_SCHEME: googleId?.split('.').reverse().join('.') || 'com.quvimora.app.google',
  LINK_HOST: link ? new URL(link).host : 'quvimora.invalid',
}

for (const [name, value] of Object.entries(settings)) console.log(`${name} = ${value}`)
