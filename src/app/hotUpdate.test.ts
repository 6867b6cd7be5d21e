import { beforeEach, expect, it, vi } from 'vitest'
import { server } from '@tests/server'

// The phone's own installer stands in; what it accepts is tested beside it.
const phone = vi.hoisted(() => ({ fetchBundle: vi.fn(), install: vi.fn(), discard: vi.fn() }))
vi.mock('@/platform/bundle', () => ({ fetchBundle: phone.fetchBundle }))

const OFFER = { update: true, wgtUrl: 'https://update.test/7.5.0.zip', newVersion: '7.5.0', content: '更快' }

beforeEach(() => {
  vi.resetModules()
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  phone.fetchBundle.mockResolvedValue({ install: phone.install, discard: phone.discard })
})

/** Checks for an update; `answer` is what the member says when asked. */
async function check(offer: object | undefined, answer = true) {
  server.failNext('/update', { data: offer })
  const { notices } = await import('@/platform/notice')
  const { checkHotUpdate } = await import('./hotUpdate')
  let isOver = false
  const ended = checkHotUpdate().finally(() => (isOver = true))
  let question: typeof notices.question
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
    expect(phone.discard).toBeCalledTimes(1 - installed)
  },
)

it('installs without a question when the server says so', async () => {
  expect(await check(OFFER)).toEqual({ asked: undefined, installed: 1 })
})

it.each([[undefined], [{ ...OFFER, update: false }], [{ ...OFFER, wgtUrl: '' }]])(
  'fetches nothing for the offer %j',
  async (offer) => {
    await check(offer)
    expect(phone.fetchBundle).not.toBeCalled()
  },
)

it('ends silently when the package is refused', async () => {
  phone.fetchBundle.mockRejectedValue({ errMsg: 'signature' })
  expect(await check({ ...OFFER, isForce: 0 })).toEqual({ asked: undefined, installed: 0 })
})
