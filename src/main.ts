import './platform/olderPhones'
import { createApp } from 'vue'
import { App } from './app/appObject'
import AppView from './app/App.vue'
import { loadFirstPage, loadTable, loadTabs } from './app/frame/pageFiles'
import { entryPagePath } from './app/pages'
import { askPrivacyConsent } from './app/privacy'
import { getToken, takeToken } from './config/session'
import { LEFT_PAGES, STORAGE, UNSAVED } from './config/storage'
import { startPages } from './platform/pages/start'
import { stack } from './platform/pages/stack'
import { hideSplash } from './platform/runtime'
import { restoreStorage } from './platform/storage'
import { meetHost } from './platform/webView/bridge'
import './app/styles.css'

/** A function, since files that it loads on the way import this one: they would wait for a top-level `await` for ever. */
async function launch(): Promise<void> {
  const { token, language } = await meetHost()
  // What members were writing can be a bank card or an address, and so can what their pages hold.
  await restoreStorage([STORAGE.token, UNSAVED, LEFT_PAGES])
  takeToken(token)
  await askPrivacyConsent()
  App.onLaunch(language)
  // Without a session the entry page would only lead on to the sign-in page.
  const entry = getToken() ? entryPagePath : 'pages/common/login/index'
  const drawn = startPages(entry)
  const first = stack.value.at(-1)
  void drawn.then(() => {
    void hideSplash()
    // The next page opens sooner. One that is opened without it tells of the failure.
    loadTable()
      .then(() => (first?.config.path === entry ? loadTabs() : undefined))
      .catch(() => {})
  })
  // Its frame tells when it is missing.
  if (first) await loadFirstPage(first.config.path).catch(() => {})
  createApp(AppView).mount('#app')
}

// On a web view that lacks it index.html tells the member what to do.
if (CSS.supports('aspect-ratio', '1')) void launch()
