/*
 * Runs the update check from the server's offer to install or discard, with the phone's bundle
 * functions and the pause between looks replaced by mocks. Modules are loaded inside the tests,
 * after the reset in beforeEach, so that each test has its own page stack and notices.
 */
import { beforeEach, expect, it, vi } from 'vitest'
import { server } from '@tests/server'

// The phone's own installer stands in; what it accepts is tested beside it.
const phone = vi.hoisted(() => ({ fetchBundle: vi.fn(), install: vi.fn(), discard: vi.fn(), sleep: vi.fn() }))
vi.mock('@/platform/bundle', () => ({ fetchBundle: phone.fetchBundle }))
vi.mock('@/platform/sleep', () => ({ sleep: phone.sleep }))

const OFFER = { update: true, wgtUrl: 'https://update.test/7.5.0.zip', newVersion: '7.5.0', content: '更快' }

beforeEach(() => {
  vi.resetModules()
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  // Real time is skipped, but a timer still lets other work run between two looks.
  phone.sleep.mockImplementation(() => new Promise((resolve) => setTimeout(resolve)))
  phone.fetchBundle.mockResolvedValue({ install: phone.install, discard: phone.discard })
})

async function openHome() {
  const { findPage } = await import('./pages')
  const pages = await import('@/platform/pages/stack')
  pages.start(findPage('pages/home/index')!, {})
  return pages
}

/** Checks for an update; `answer` is what the member says when asked. */
async function check(offer: object | undefined, answer = true) {
  server.failNext('/update', { data: offer })
  const { notices } = await import('@/platform/notice')
  const { checkHotUpdate } = await import('./hotUpdate')
  await openHome()
  let isOver = false
  const ended = checkHotUpdate().finally(() => (isOver = true))
  let question: typeof notices.question
  // Ends with a question or with the check itself; without the second, an offer that asks nothing
  // would hang here.
  await vi.waitUntil(() => (question = notices.question) ?? isOver)
  notices.question?.answer(answer)
  await ended
  return { asked: question && { ...question, answer: undefined }, installed: phone.install.mock.calls.length }
}

it.each([
  { isForce: 0, answer: true, cancel: true, installed: 1 },
  { isForce: 0, answer: false, cancel: true, installed: 0 },
  { isForce: 1, answer: false, cancel: false, installed: 0 },
])(
  'asks before it installs, and keeps nothing that was declined (isForce $isForce, answer $answer)',
  async ({ isForce, answer, cancel, installed }) => {
    const result = await check({ ...OFFER, isForce }, answer)
    expect(result.asked).toMatchObject({ title: '更新提示', cancel })
    expect(result.asked?.text.split('\n')).toEqual([
      '新版本已经准备好，是否进行安装？',
      ' 更新内容(V7.5.0)：',
      ' 更快',
    ])
    expect(result.installed).toBe(installed)
    // A fetched bundle is either installed or discarded: 1 installed means 0 discarded, 0 means 1.
    expect(phone.discard).toBeCalledTimes(1 - installed)
  },
)

it('installs without a question when the server says so', async () => {
  expect(await check(OFFER)).toEqual({ asked: undefined, installed: 1 })
})

it('waits until the member has nothing open and nothing under way', async () => {
  server.failNext('/update', { data: OFFER })
  const { checkHotUpdate } = await import('./hotUpdate')
  const { followChange } = await import('@/config/service/changes')
  const { loading } = await import('@/platform/notice')
  const { back, open, openTab, setInFront } = await openHome()
  /** It has looked again since, and found the member busy. */
  const stillWaits = async () => {
    const looks = phone.sleep.mock.calls.length
    // With 3 calls so far it waits for the 5th: between the 4th and 5th lies a full look that
    // began after this call and said no.
    await vi.waitUntil(() => phone.sleep.mock.calls.length > looks + 1, 20_000)
    expect(phone.install).not.toBeCalled()
  }
  // This page is no tab, which alone holds the restart back.
  open('pages/common/face/index')
  const ended = checkHotUpdate()
  await stillWaits()

  let answer = () => {}
  const answered = new Promise<void>((resolve) => (answer = resolve))
  void followChange(answered)
  back()
  await stillWaits()

  let store = () => {}
  void loading.during(new Promise<void>((resolve) => (store = resolve)))
  // The change is over, but the wait begun on the home page still runs behind the other tab.
  answer()
  openTab('pages/my/index')
  await stillWaits()

  // Goes to the back before the wait ends; otherwise there would be a moment with nothing in the
  // way.
  setInFront(false)
  store()
  await stillWaits()
  setInFront(true)
  await ended
  expect(phone.install).toBeCalled()
})

// Each of these leaves before the download: no offer, no newer package, no address.
it.each([[undefined], [{ ...OFFER, update: false }], [{ ...OFFER, wgtUrl: '' }]])(
  'fetches nothing for the offer %j',
  async (offer) => {
    await check(offer)
    expect(phone.fetchBundle).not.toBeCalled()
  },
)

it('ends silently when the package is refused', async () => {
  // The rejection is caught inside the check, so it ends without a question.
  phone.fetchBundle.mockRejectedValue({ errMsg: 'signature' })
  expect(await check({ ...OFFER, isForce: 0 })).toEqual({ asked: undefined, installed: 0 })
})
