import { requestSendTab, SendTab } from '@/common/js/sendTab'
import { STORAGE } from '@/config/storage'
import { openTab, useWayBack } from '@/platform/pages'
import { removeStorageValue } from '@/platform/storage'

/** What lies behind a page that follows a publication is done with: the way back leads to the member's releases. */
export function useWayToReleases(): void {
  useWayBack(() => {
    requestSendTab(SendTab.releases)
    removeStorageValue(STORAGE.post)
    openTab('pages/send/index')
  })
}
