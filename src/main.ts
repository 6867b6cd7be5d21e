import { createApp } from 'vue'
import { App } from './app/appObject'
import AppView from './app/App.vue'
import { entryPagePath } from './app/config'
import { STORAGE } from './config/storage'
import { startPages } from './platform/pages/start'
import { hideSplash } from './platform/runtime'
import { restoreStorage } from './platform/storage'
import './app/styles.css'

await restoreStorage([STORAGE.token])
App.onLaunch()
void startPages(entryPagePath).then(hideSplash)
createApp(AppView).mount('#app')
