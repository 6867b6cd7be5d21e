/*
 * Checks the frame around a page through its back button and its waiting indicator, on pages
 * opened by route.
 */
import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { loading } from '@/platform/notice'
import { back, open } from '@/platform/pages'
import { beSignedIn, openPage, page, routes, waitFor } from '@tests/app'

it('leads back from a page that still loads, though it will draw its own bar', async () => {
  await openPage('pages/common/questons/index')
  open('pages/home/HighGoodsList/index')
  // One tick draws the frame but does not wait for the page's file, so the button pressed next is
  // the frame's.
  await nextTick()
  page().getByLabelText('返回').click()
  expect(routes()).toEqual(['pages/common/questons/index'])
})

it('leads into the app from a page that an address opened alone', async () => {
  beSignedIn()
  await openPage('pages/common/agreement/index')
  page().getByLabelText('返回').click()
  expect(routes()).toEqual(['pages/home/index'])
})

it('shows until the last answer that a page waits, and only there', async () => {
  const isWaiting = () => waitFor(() => page().getByRole('status'))
  await openPage('pages/common/questons/index')
  let answer = () => {}
  void loading.during(new Promise<void>((resolve) => (answer = resolve)))
  // This second wait ends at once; the indicator must stay, as the first is still open.
  await loading.during(Promise.resolve())
  await isWaiting()
  open('pages/common/forgot/index')
  await nextTick()
  expect(page().queryByRole('status')).toBeNull()
  // The wait belongs to the page that began it and shows again there.
  back()
  await isWaiting()
  answer()
  await waitFor(() => expect(page().queryByRole('status')).toBeNull())
})
