/*
 * Drives the privacy popup against the test server, from opening it with a list of entries to the
 * confirmation. The popup writes its answers into the very entries it was given, so results are
 * read from the test's own array, while `onConfirm` tells whether the last settings are repeated.
 * Requests are counted by wrapping `server.fetch` for the length of one action.
 */
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import type { PrivacyEntry } from '@/types/privacy'
import { beSignedIn, openPage, page, pick, see, tap, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { server } from '@tests/server'
import CustomPrivacyPopup from './CustomPrivacyPopup.vue'

/**
 * Shared by the tests, which compare its whole list of calls, so no call may linger from one test
 * to the next.
 */
const onConfirm = vi.fn()
const confirmButton = () => page().getByText('确定').closest('button')!
/**
 * Built anew with each call, since the popup changes the objects it gets.
 */
const entries = (): PrivacyEntry[] => [
  { id: 1, accountId: 601, platform: 'tiktok', nickName: 'cosy.corner' },
  { id: 2, accountId: 607, platform: 'instagram', nickName: 'glow.daily' },
]

beforeEach(async () => {
  beSignedIn()
  await openPage('pages/common/questons/index')
})

it('asks for what TikTok wants to know, and writes it into the entries of its owner', async () => {
  const accounts = entries()
  mountIn(CustomPrivacyPopup, { onConfirm }).open(accounts)
  // The other account is ready without a look at it.
  await waitFor(() => expect(accounts[1]?.visibleScope).toBe('PUBLIC_TO_EVERYONE'))
  // `takeOptions` preselects no scope for TikTok, so `isReady` stays false until one is picked.
  expect(confirmButton().disabled).toBe(true)
  await pick('请选择', '互关好友')
  await waitFor(() => expect(confirmButton().disabled).toBe(false))

  await userEvent.click(page().getByRole('switch', { name: '内容披露' }))
  await page().findByText('您需要指明您的内容是宣传自己、第三方还是两者。')
  expect(confirmButton().disabled).toBe(true)
  await userEvent.click(page().getByRole('switch', { name: '您的品牌' }))
  await page().findByText('音乐使用确认')
  // Looked up once, so that both clicks go to the same element; the single call below shows that
  // the second one has no effect.
  const button = confirmButton()
  button.click()
  button.click()
  expect(onConfirm.mock.calls).toEqual([[false]])
  expect(accounts[0]).toMatchObject({
    visibleScope: 'MUTUAL_FOLLOW_FRIENDS',
    allowComment: 1,
    disclose: 1,
    brandOrganicToggle: 1,
  })
})

/** What the server is asked for while `act` lasts, and how much of it at the same time. */
async function countAsked(act: () => Promise<unknown>) {
  const { fetch } = server
  const count = { all: 0, atOnce: 0 }
  let underWay = 0
  server.fetch = async (request) => {
    count.all += 1
    count.atOnce = Math.max(count.atOnce, ++underWay)
    // Holds each request back for a turn of the timer, so that those started together overlap and
    // `atOnce` can see them.
    await new Promise((resolve) => setTimeout(resolve))
    const reply = await fetch(request)
    underWay -= 1
    return reply
  }
  await act()
  server.fetch = fetch
  return count
}

const sixty = (platform: string) =>
  Array.from({ length: 60 }, (_, id) => ({ id, accountId: 601, platform, nickName: `shop ${id}` }))

it('draws of sixty accounts the shown one and those beside it, and asks for what these offer', async () => {
  const near = await countAsked(async () => {
    mountIn(CustomPrivacyPopup, { onConfirm }).open(sixty('tiktok'))
    await waitFor(() => expect(page().getAllByText('允许评论')).toHaveLength(3))
  })
  // All sixty entries share one `accountId`, yet three drawn forms make three requests: those not
  // drawn ask for nothing.
  expect(near.all).toBe(3)
  await userEvent.click(page().getAllByRole('tab')[30]!)
  await see('shop 30')
  expect(page().queryByText('shop 0')).toBeNull()
})

it('prepares accounts that need no look a few at a time', async () => {
  const all = await countAsked(async () => {
    mountIn(CustomPrivacyPopup, { onConfirm }).open(sixty('instagram'))
    await waitFor(() => expect(confirmButton().disabled).toBe(false))
  })
  expect(all.all).toBe(60)
  expect(all.atOnce).toBeLessThan(10)
})

it('repeats the last settings even while nothing came, and asks the server again', async () => {
  // A single failure, so the retry gets the options. No scope is picked after it, and the repeat
  // goes through all the same.
  server.failNext('/member/video/account/private/level/601', { status: 503 })
  const popup = mountIn(CustomPrivacyPopup, { onConfirm, canRepeat: true })
  popup.open(entries().slice(0, 1))
  await tap('重试')
  await page().findByText('允许评论')
  await tap('一键设置')
  await tap('确认')
  await waitFor(() => expect(onConfirm.mock.calls).toEqual([[true]]))
})
