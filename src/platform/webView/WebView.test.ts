import { beforeEach, expect, it, vi } from 'vitest'
import { beSignedIn, openPage } from '@tests/app'
import { mountIn, topPage } from '@tests/component'
import WebView from './WebView.vue'

// Who is not is led to the sign-in page, perhaps in the midst of the next test.
beforeEach(beSignedIn)

it.each([
  ['its own bar', 'pages/common/package/index', 24],
  ["the platform's bar", 'pages/common/questons/index', 0],
] as const)("keeps the phone's status bar free once on a page with %s", async (_, route, safeTop) => {
  document.documentElement.style.setProperty('--safe-top', '24px')
  await openPage(route)
  mountIn(WebView, { route: 'pages/home/ExplosiveVideoList/show' })
  // The tests' browser loads no frames.
  const source = { postMessage: vi.fn() }
  Object.defineProperty(topPage().querySelector('iframe'), 'contentWindow', { value: source })
  const hello = { data: { kind: 'hello' }, origin: location.origin, source }
  dispatchEvent(Object.assign(new Event('message'), hello))
  expect(source.postMessage).toBeCalledWith(expect.objectContaining({ safeTop }), location.origin)
})
