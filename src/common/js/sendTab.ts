import { TAB_PARAMS } from '@/config/storage'
import { getStorageValue, removeStorageValue, setStorageValue } from '@/platform/storage'

/** The lists of the publish tab. */
export const SendTab = { videos: 1, releases: 2 } as const
export type SendTab = (typeof SendTab)[keyof typeof SendTab]

/** Lets the publish tab open with one of its lists; it stands until the tab has been shown. */
export const requestSendTab = (currindex: SendTab) => setStorageValue(TAB_PARAMS, { currindex })

export function requestedSendTab(): SendTab | undefined {
  const { currindex } = (getStorageValue(TAB_PARAMS) || {}) as { currindex?: unknown }
  return Object.values(SendTab).find((value) => value === currindex)
}

export const dropSendTabRequest = () => removeStorageValue(TAB_PARAMS)
