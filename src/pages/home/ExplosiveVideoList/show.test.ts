/*
 * Opens the video list page the way a link or a frame does, with a query that anybody could have
 * written. The tests follow two things through it: the session token, which may come from the
 * member or from the link, and the detail text, whose address, title and videos must not be taken
 * at their word. Requests, the token in use, the stored token and the page stack show the outcome.
 */
import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { HOST } from '@/config/host'
import { getToken, setToken } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { back, open, relaunch } from '@/platform/pages'
import { getStorageValue } from '@/platform/storage'
import { beSignedIn, openFramed, openPage, page, routes } from '@tests/app'
import { topPage } from '@tests/component'

const SHOW = 'pages/home/ExplosiveVideoList/show'

it('sends the session only to the API server, whatever the address says', async () => {
  beSignedIn()
  const asked: string[] = []
  const ask = fetch
  globalThis.fetch = (input, init) => {
    // Building a Request gives the address as text, whichever form the caller passed to fetch.
    asked.push(new Request(input, init).url)
    return ask(input, init)
  }
  // The title holds characters with a meaning in addresses, so it appears unharmed only if it is
  // encoded and decoded equally often.
  const detail = { httpsApi: 'https://elsewhere.example/steal', tabTitle: '50% & #1' }
  await openFramed(SHOW, { detail: JSON.stringify(detail) })
  await page().findByText('关灯后的房间，才是我的主场', { exact: false })
  page().getByText('50% & #1')
  expect(asked.filter((url) => !url.startsWith(HOST.api))).toEqual([])
})

it.each([
  ['', 'linked'],
  ['own', 'own'],
])('a link with a token finds the session "%s", asks with "%s" and stores none', async (own, asked) => {
  setToken(own)
  await openPage(SHOW, { getTk: 'linked' })
  // In the second case the member's own token wins over the linked one. In both cases storage must
  // keep what setToken left there.
  expect(getToken()).toBe(asked)
  expect(getStorageValue(STORAGE.token)).toBe(own)
})

it('stands in the app without the session in its address', async () => {
  beSignedIn()
  await openPage('pages/home/ExplosiveVideoList/index', { detail: '{}' })
  const { src } = topPage().querySelector('iframe')!
  expect(src).toContain('detail=')
  expect(src).not.toContain(getToken())
})

it("shows no stranger's words and videos as the app's own", async () => {
  beSignedIn()
  const videoData = [{ videoPublishId: 1, title: 'Their words' }]
  await openPage(SHOW, { detail: JSON.stringify({ tabTitle: 'Their title', videoData }) })
  await page().findByText('关灯后的房间，才是我的主场', { exact: false })
  // One search for a part of the text covers both the title and the video.
  expect(page().queryByText('Their', { exact: false })).toBeNull()
})

it('leads from a link into the app', async () => {
  beSignedIn()
  await openPage(SHOW)
  await userEvent.click(page().getByLabelText('返回'))
  // The link's page has nothing below it, so going back must lead to the home page.
  expect(routes()).toEqual(['pages/home/index'])
})

it('the session of a link ends with its page', async () => {
  await openPage(SHOW, { getTk: 'linked' })
  open('pages/common/auth/index')
  expect(getToken()).toBe('')
  back()
  expect(getToken()).toBe('linked')
  // The linked token goes with its page entry: it rests while another page lies on top, returns
  // with back(), and is dropped when the same path starts without getTk.
  relaunch(SHOW)
  expect(getToken()).toBe('')
})
