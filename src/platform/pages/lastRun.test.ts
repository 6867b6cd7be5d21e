import { beforeEach, expect, it, vi } from 'vitest'
import { LEFT_PAGES, STORAGE } from '@/config/storage'

const phone = vi.hoisted(() => {
  globalThis.Capacitor = { isNativePlatform: () => true }
  return { pressBack: () => {}, isExited: false }
})
vi.mock('../runtime', async (original) => ({
  ...(await original<typeof import('../runtime')>()),
  onBackKey: (pressed: () => void) => (phone.pressBack = pressed),
  exitApp: () => (phone.isExited = true),
}))

const HOME = 'pages/home/index'
const CARD = 'pages/my/wallet/bank/new'

/** Starts the app on a phone that has this stored, and knows nothing else of earlier runs. */
async function startApp(stored: Record<string, unknown>) {
  vi.resetModules()
  history.replaceState(null, '', '/')
  const { getStorageValue, setStorageValue } = await import('../storage')
  for (const [key, value] of Object.entries(stored)) setStorageValue(key, value)
  const { startPages } = await import('./start')
  const { open, stack } = await import('.')
  void startPages(HOME)
  return { open, stack, leftPages: () => getStorageValue(LEFT_PAGES) }
}

function setVisible(isVisible: boolean): Promise<void> {
  vi.spyOn(document, 'visibilityState', 'get').mockReturnValue(isVisible ? 'visible' : 'hidden')
  document.dispatchEvent(new Event('visibilitychange'))
  return new Promise((resolve) => setTimeout(resolve))
}

const leave = () => setVisible(false)
const comeBack = () => leave().then(() => setVisible(true))
function goBackOut() {
  phone.pressBack()
  phone.pressBack()
  expect(phone.isExited).toBe(true)
  return leave()
}

/** After how long who comes back, where `earlier` was before. */
interface Return {
  minutes: number
  earlier?: number | string
  userId?: number
}

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'] }))

it.each([
  ['goes on where the phone has ended it in the background', leave, { minutes: 60 }, [HOME, CARD]],
  ['begins anew for another member', leave, { minutes: 1, userId: 2 }, [HOME]],
  ['begins anew for whom another tab has signed in', leave, { minutes: 1, earlier: '' }, [HOME]],
  ['begins anew the next day', leave, { minutes: 8 * 60 }, [HOME]],
  ["begins anew when it has failed before the member's eyes", comeBack, { minutes: 1 }, [HOME]],
  ['begins anew after the back key has ended it', goBackOut, { minutes: 1 }, [HOME]],
])('the app %s', async (_, end, { minutes, earlier = 1, userId = 1 }: Return, pages) => {
  const before = await startApp({ [STORAGE.userId]: earlier })
  before.open(CARD, { t: 'a' })
  await end()
  vi.setSystemTime(Date.now() + minutes * 60_000)
  const { stack } = await startApp({ [STORAGE.userId]: userId, [LEFT_PAGES]: before.leftPages() })
  expect(stack().map(({ route }) => route)).toEqual(pages)
  expect(stack().at(-1)?.query).toEqual(pages.length > 1 ? { t: 'a' } : {})
})
