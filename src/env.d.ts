/** Deployment settings; .env.example says what each one is for. */
interface ImportMetaEnv {
  readonly VITE_API?: string
  readonly VITE_BASE_URL?: string
  readonly VITE_HOT_API_URL?: string
  readonly VITE_LIVE_APP_PAGE?: string
  readonly VITE_LIVE_SUITE?: string
  readonly VITE_LIVE_SERVER?: string
  readonly VITE_LOCAL_LIVE_SERVER?: string
  readonly VITE_TUTORIAL_VIDEO_URL?: string
  readonly VITE_ENV?: string
  readonly VITE_FULL_LOGIN?: string
  readonly VITE_SUPPORT_EMAIL?: string
  readonly VITE_AGREEMENT_ZH?: string
  readonly VITE_AGREEMENT_EN?: string
  readonly VITE_POLICY_ZH?: string
  readonly VITE_POLICY_EN?: string
  readonly VITE_MEMBERSHIP_ZH?: string
  readonly VITE_MEMBERSHIP_EN?: string
  readonly VITE_RENEWAL_ZH?: string
  readonly VITE_RENEWAL_EN?: string
  readonly VITE_UPDATE_PUBLIC_KEY?: string
  readonly VITE_GOOGLE_CLIENT_ID?: string
  readonly VITE_GOOGLE_IOS_CLIENT_ID?: string
  readonly VITE_WECHAT_APP_ID?: string
  readonly VITE_WECHAT_UNIVERSAL_LINK?: string
  readonly VITE_JPUSH_APP_KEY?: string
}
