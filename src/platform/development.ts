import { HOST } from '@/config/host'
import { inShell } from './shell'

/** A browser whose API server is the one for development, which stands in for what only phones and live devices have. */
export const isPlayed = !inShell && new URL(HOST.api, location.href).hostname.endsWith('localhost')
