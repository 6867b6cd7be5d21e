import { createApp } from 'vue'
import { App } from './app/appObject'
import AppView from './app/App.vue'
import { entryPagePath } from './app/config'
import { askPrivacyConsent } from './app/privacy'
import { getToken } from './config/session'
import { STORAGE } from './config/storage'
import { startPages } from './platform/pages/start'
import { hideSplash } from './platform/runtime'
import { restoreStorage } from './platform/storage'
import { meetHost } from './platform/webView/bridge'
import './app/styles.css'

await meetHost()
await restoreStorage([STORAGE.token])
await askPrivacyConsent()
App.onLaunch()
// Without a session the entry page would only lead on to the sign-in page.
void startPages(getToken() ? entryPagePath : 'pages/common/login/index').then(hideSplash)
createApp(AppView).mount('#app')
