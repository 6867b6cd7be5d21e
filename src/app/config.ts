import type { Route } from '@/app/pages'

export { version } from '../../package.json'

export const entryPagePath: Route = 'pages/home/index'

/** Requests, socket connections, uploads and downloads give up after this time (ms) unless they set their own. */
export const networkTimeout = 60_000
