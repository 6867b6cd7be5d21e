import { STORAGE } from '@/config/storage'
import { initLocalPushListener, initPushListener } from '@/common/js/jgPush'
import { leadToSignIn } from '@/config/service/reply'
import { getToken, onOtherSession } from '@/config/session'
import { onNetwork } from '@/platform/network'
import { loading } from '@/platform/notice'
import { relaunch } from '@/platform/pages'
import { isReloaded } from '@/platform/pages/lastRun'
import { watchPictures } from '@/platform/pictures'
import { lockPortrait } from '@/platform/runtime'
import { inShell, runtime } from '@/platform/shell'
import { removeStorageValue } from '@/platform/storage'
import { system } from '@/platform/system'
import { entryPagePath } from './pages'
import { setLanguage, store } from './store'

/** What lives as long as the app runs, beside its pages. */
export const App = {
  /** Runs before the first page; no step waits for another. A frame gets its language from the app around it. */
  onLaunch(language?: string): void {
    setLanguage(language)
    onNetwork(({ isConnected }) => {
      loading.hide()
      store.setConnected(isConnected)
    })
    watchPictures()
    // The page around a frame does the rest for it.
    if (runtime() === 'embedded') return
    if (!isReloaded()) dropDrafts()
    onOtherSession((isSignedIn) => (isSignedIn ? relaunch(entryPagePath) : leadToSignIn(getToken())))
    void lockPortrait()
    initLocalPushListener()
    initPushListener()
    if (system().appStore)
      void import('@/common/js/payment/receipts').then(({ watchReceipts }) => watchReceipts())
    if (inShell) void import('./hotUpdate').then(({ checkHotUpdate }) => checkHotUpdate())
  },
}

/** Drafts end with the run they were made in. No system tells reliably when that is, so the next start drops them. */
function dropDrafts(): void {
  removeStorageValue(STORAGE.post)
  removeStorageValue(STORAGE.thirdProfile)
}
