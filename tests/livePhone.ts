import { beforeEach, vi } from 'vitest'
import { open } from '@/platform/pages'
import { device } from '@/platform/system'
import { signIn } from '../dev-server/routes/session'
import { beSignedIn, openPage, see, tap } from './app'
import { plugInCamera } from './camera'
import { demo, server } from './server'

/** The page on which a phone films, and the one from which tests open it. */
export const PLAY = 'pages/live/play'
export const BEFORE = 'pages/common/questons/index'

/** Its query. What it says of a device is a stranger's. */
export const QUERY = { t: 1, dId: 'a-stranger', wId: '3c:7c:3f:00:51:9a' }

/** Before each test a control phone of the demo member has joined this one, and its live may start. */
export function filmForDemo(): void {
  beforeEach(async () => {
    vi.useFakeTimers({ shouldAdvanceTime: true })
    beSignedIn()
    plugInCamera()
    const { token } = signIn(server.world, demo())
    server.world.pairings.set((await device()).id, { asks: 9, token })
  })
}

/** The session that it films. */
export const session = () => demo().liveSessions[0]!

export async function openPlayer(): Promise<void> {
  await openPage(BEFORE)
  open(PLAY, QUERY)
}

export async function goLive(): Promise<void> {
  await openPlayer()
  await tap('立即直播')
  await see('正在直播')
}
