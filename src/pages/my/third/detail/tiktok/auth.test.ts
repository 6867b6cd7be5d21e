/*
 * Renews the authorization of an account that has a page already, by answering the link shown
 * there as the platform would.
 */
import { beforeEach, expect, it } from 'vitest'
import { open, stack } from '@/platform/pages'
import { beSignedIn, openPage, see, tap, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const DETAIL = 'pages/my/third/detail/index'
const detailOf = (id: number) => ({ route: DETAIL, query: { id: String(id) } })

beforeEach(beSignedIn)

it.each([
  ['the account that it was opened for', 601, [detailOf(601)]],
  ['another one, which it then shows', 602, [detailOf(601), detailOf(602)]],
])('renews %s', async (_, id, shown) => {
  const account = demo().accounts.find((one) => one.id === id)!
  // Cleared first, so that the 1 at the end can only come from the renewal.
  account.videoFlag = 0
  await openPage(DETAIL, { id: 601 })
  open('pages/my/third/detail/tiktok/auth', { id: 601, platform: 'tiktok' })
  const { textContent: address } = await see(/dev\/authorize/)
  // The result names the account that the member signed in with, which may be another one than was
  // opened: opened for 601 and answered with 602, both pages end up in the stack.
  const body = new URLSearchParams({ result: String(id) })
  await server.fetch(new Request(address, { method: 'POST', body }))
  await tap('授权完成，下一步')
  await waitFor(() => expect(stack()).toEqual(shown))
  expect(account.videoFlag).toBe(1)
  await see(account.nickName!)
})
