/** The latest published versions of the phone app, in dotted numbers. */
export interface AppVersionInfo {
  latestVersion?: string
  appStoreVersion?: string
  /** The Android installation package. */
  webDownloadUrl?: string
  iosMarketUrl?: string
}
