import { beforeEach, expect, it, vi } from 'vitest'
import { leadToTab } from '@/platform/pages'
import { beSignedIn, openPage, see } from '@tests/app'
import { mountIn, topPage } from '@tests/component'
import type { FrameMessage } from './bridge'
import WebView from './WebView.vue'

// Who is not is led to the sign-in page, perhaps in the midst of the next test.
beforeEach(beSignedIn)

/** Has the page in the frame, which the tests' browser does not load, say this. */
function hear(data: FrameMessage) {
  const source = { postMessage: vi.fn() }
  Object.defineProperty(topPage().querySelector('iframe'), 'contentWindow', { value: source })
  dispatchEvent(Object.assign(new Event('message'), { data, origin: location.origin, source }))
  return source
}

it.each([
  ['its own bar', 'pages/common/package/index', 24],
  ["the platform's bar", 'pages/common/questons/index', 0],
] as const)("keeps the phone's status bar free once on a page with %s", async (_, route, safeTop) => {
  document.documentElement.style.setProperty('--safe-top', '24px')
  await openPage(route)
  mountIn(WebView, { route: 'pages/home/ExplosiveVideoList/show' })
  expect(hear({ kind: 'hello' }).postMessage).toBeCalledWith(
    expect.objectContaining({ safeTop }),
    location.origin,
  )
})

it('asks about a recording in its page before a notification leads away', async () => {
  await openPage('pages/common/questons/index')
  mountIn(WebView, { route: 'pages/video/learningMatrix/setTimbre/add' })
  hear({ kind: 'awaitBack', awaited: true, isAtStake: true })
  void leadToTab('pages/send/index')
  await see(/录制的内容还没有保存/)
})
