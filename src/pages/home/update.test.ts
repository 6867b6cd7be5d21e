import { expect, it, vi } from 'vitest'

vi.hoisted(() => vi.stubGlobal('Capacitor', { isNativePlatform: () => true }))

import { API } from '@/config/api'
import { beSignedIn, openPage, page, see, tap, waitFor } from '@tests/app'
import { server } from '@tests/server'

it('offers the gift pack only after the question about an update', async () => {
  beSignedIn()
  server.failNext(API.common.appVersion, { data: { latestVersion: '99.0.0' } })
  await openPage('pages/home/index')
  await see('更新提示')
  expect(page().queryByAltText('立即购买')).toBeNull()
  await tap('暂不')
  await waitFor(() => page().getByAltText('立即购买'))
})
