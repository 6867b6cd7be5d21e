/** The servers that the app talks to, fixed when it is built; see .env.example. */
export const HOST = {
  /** Base of the API server, without a trailing "/". */
  api: import.meta.env.VITE_API || 'http://localhost:8787',
  /** Base of the mobile website, ending with "/". */
  BaseUrl: import.meta.env.VITE_BASE_URL || new URL('.', location.href).href,
  /** Base of the update server. */
  hotApiUrl: import.meta.env.VITE_HOT_API_URL || 'http://localhost:8787',
  /** Where members get the companion app that broadcasts live. */
  liveAppPage: import.meta.env.VITE_LIVE_APP_PAGE || 'https://ostravine.example/',
  /** The installation package of the PC live suite. */
  liveSuite: import.meta.env.VITE_LIVE_SUITE || 'https://quvimora.example/pkgs/LiveSofts.zip',
  /** Host of an AI live server on the internet, with a PC live suite beside it; '' where there is none. */
  liveServer: import.meta.env.VITE_LIVE_SERVER || '',
  /** The name by which AI live servers answer in the member's own network; '' where they have none. */
  localLiveServer: import.meta.env.VITE_LOCAL_LIVE_SERVER || '',
  /** Shows members how a product is mounted on a platform; '' where there is no such video. */
  tutorialVideoUrl: import.meta.env.VITE_TUTORIAL_VIDEO_URL || '',
  env: import.meta.env.VITE_ENV || 'prod',
  /** Whether the sign-in page offers every kind of sign-in, or only the one with an account's name and password. */
  fullLogin: import.meta.env.VITE_FULL_LOGIN !== 'false',
}
