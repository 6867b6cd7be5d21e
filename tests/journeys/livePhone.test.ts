/*
 * Runs one live on two phones: the second films it and shows the room's layers, while the member's
 * phone changes the room through the PC. The server's state is polled in between, because each
 * change has to travel from one phone to the other.
 */
import { expect, it } from 'vitest'
import { pcCode } from '../../dev-server/devices/state'
import { holdCode } from './camera'
import { haveLinked } from './liveDevices'
import { member, newPhone, signIn, tap } from './member'

it('has a second phone film a live, whose room is changed on the first', async () => {
  const { page, site } = member
  const { devices, members } = site.api.world
  const session = members[0]!.liveSessions[0]!
  const phone = await newPhone()
  const shelf = await phone.newPage()
  const see = (text: string) => shelf.locator('.page:not(.covered)').getByText(text, { exact: true })
  const layers = shelf.locator('.layer')

  // The clock has to be installed before the app loads, so that the app's timers are set on it and
  // can be moved forward later.
  await shelf.clock.install()
  await shelf.goto(`${site.address}#/pages/live/index`)
  await see('下一步').tap()
  await see('「已经加入遥控器」').waitFor()
  await see('立即开播').tap()
  await see('立即直播').tap()
  await see('正在直播').waitFor()
  await expect.poll(() => [devices.aiServer.isLive, session.liveStatus]).toEqual([true, '1'])

  await signIn()
  await haveLinked()
  await page.goto(`${site.address}#/pages/control/scan-pc?sId=${session.liveSessionNo}`)
  await holdCode(page, JSON.stringify(pcCode(devices)))
  await tap('扫码登录PC端')
  await tap('确认登录')
  await tap('温馨客厅')
  await expect.poll(() => layers.count()).toBe(2)
  // Only the filming phone is cut off, so the new room still reaches the PC.
  await phone.setOffline(true)
  await tap('限时抢购，全场半价的大促直播间')
  await expect.poll(() => devices.pc.layers.length).toBe(3)
  await shelf.clock.fastForward(6000)
  await shelf.getByText('网络连接失败，请检查后重试').waitFor()
  // A failed update leaves the last known layers standing: 2 here, though the PC already has 3.
  // Once online again, the phone catches up without a tap.
  expect(await layers.count()).toBe(2)
  await phone.setOffline(false)
  await expect.poll(() => layers.count()).toBe(3)

  await shelf.reload()
  await see('正在直播').waitFor()
  await see('退出').tap()
  await see('确定').tap()
  await see('「已经加入遥控器」').waitFor()
  await expect.poll(() => [devices.aiServer.isLive, session.liveStatus]).toEqual([false, '2'])
  await phone.close()
})
