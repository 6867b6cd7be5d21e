/*
 * Links a phone through the older control pages by scanning the PC's code and choosing the server,
 * then sets up a live with an account and a camera. The result is read from the server's first
 * session once the page has moved on to the show.
 */
import { expect, it } from 'vitest'
import { pcCode } from '../../dev-server/devices/state'
import { holdCode } from './camera'
import { member, signIn, tap } from './member'

it('links the phone with older devices, and has them serve the live of an account', async () => {
  const { page, site } = member
  const { devices, members } = site.api.world
  await signIn()
  await page.goto(`${site.address}#/pages/control/index`)
  await tap('下一步')
  await holdCode(page, JSON.stringify(pcCode(devices)))
  await tap('扫码关联')
  await tap('确认关联')

  const server = page.locator('.page:not(.covered) .row', { hasText: devices.aiServer.name })
  await server.getByText('在网').waitFor()
  await server.getByText('连接').tap()

  await tap('添加')
  await tap('gadget_jar')
  await tap('确定')
  await tap('完成')
  await tap('PC摄像头')
  await tap('确定')
  await page.waitForURL(/pages\/control\/show/)
  await page
    .locator('.page:not(.covered)')
    .getByText(/^gadget_jar/)
    .waitFor()
  // Picking PC摄像头 has to be stored as cameraType 3.
  expect(members[0]!.liveSessions[0]).toMatchObject({ cameraType: 3 })
})
