import { expect, it } from 'vitest'
import { pcCode } from '../../dev-server/devices/state'
import { holdCode } from './camera'
import { member, signIn, tap } from './member'

it('links the phone by the code of the PC, and ends the live that is on air there', async () => {
  const { page, site } = member
  const { devices, members } = site.api.world
  await signIn()
  await page.goto(`${site.address}#/pages/control/v2/scan`)
  await holdCode(page, JSON.stringify(pcCode(devices)))
  await tap('扫码关联')
  await tap('确认关联')

  const server = page.locator('.row', { hasText: devices.aiServer.name })
  await server.getByText('在网').waitFor()
  await server.getByText('连接').tap()

  const live = page.locator('.card', { hasText: '正在直播：夜灯半价' })
  await live.getByRole('button', { name: '更多' }).tap()
  await tap('结束直播')
  await live.getByText('直播结束').waitFor()
  expect(members[0]!.liveSessions.map(({ liveStatus }) => liveStatus)).not.toContain('1')

  // The bar leads home, whatever lies beneath.
  await page.getByLabel('返回').last().tap()
  await page.waitForURL(/pages\/home\/index/)
})
