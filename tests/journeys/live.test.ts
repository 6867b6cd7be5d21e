/*
 * Takes a phone through a live from linking its machines to the end of the broadcast, and through
 * a scene that is interrupted while being written. The phone's side is driven through the page,
 * while devices(), session() and isOnAir() read the server's side. The first test depends on its
 * order: link, publish, start, end.
 */
import { expect, it } from 'vitest'
import { pcCode } from '../../dev-server/devices/state'
import { holdCode } from './camera'
import { devices, isOnAir, publish, see, session, start } from './liveDevices'
import { member, signIn, tap } from './member'

async function linkDevices() {
  const { page, site } = member
  await page.goto(`${site.address}#/pages/control/v2/scan`)
  await holdCode(page, JSON.stringify(pcCode(devices())))
  await tap('扫码关联')
  await tap('确认关联')
  // The ancestor axis counts outwards, so [1] is the nearest element around the server's name that
  // also contains the word for connecting. That keeps the tap on this server's own button.
  const server = page.getByText(devices().aiServer.name).locator('xpath=ancestor::*[contains(., "连接")][1]')
  await server.getByText('连接', { exact: true }).tap()
  await page.waitForURL(/control\/v2\/session/)
}

/** The phone plays every sound at many times its pace. */
const hurrySounds = () =>
  member.page.evaluate(() => {
    // The original play is kept and called with the same element, so sounds still load and end as
    // usual. The change lives in the current document and would be lost with a full page load.
    const { play } = HTMLMediaElement.prototype
    HTMLMediaElement.prototype.play = function () {
      this.playbackRate = 10
      return play.call(this)
    }
  })

it('links a phone with the machines of a live, publishes a session, starts it and ends it', async () => {
  const { page } = member
  const sounds: string[] = []
  // A request that is no such sound gives null, which becomes an empty list and adds nothing.
  page.on('request', (request) => sounds.push(...(/\d+_\d+\.wav/.exec(request.url()) ?? [])))
  devices().aiServer.asksUntilReady = 1
  await signIn()
  await linkDevices()
  await publish()
  await hurrySounds()
  await start()
  await see('正在直播')
  expect(isOnAir()).toBe(true)
  const [first, second] = session().sceneList!.flatMap(({ sceneTextList = [] }) => sceneTextList)
  // Sounds must be requested in the order of the texts, across scenes: turnNo 1 and id 12 would
  // give 1_12.wav.
  await expect.poll(() => sounds).toEqual([first, second].map((text) => `${text!.turnNo}_${text!.id}.wav`))

  await tap('结束直播')
  await see('立即开播')
  expect(isOnAir()).toBe(false)
})

it('goes on in the middle of a new scene after a reload', async () => {
  const { page, site } = member
  const text = () => page.getByRole('dialog', { name: '场景文案' }).getByRole('textbox').first()
  await signIn()
  await page.goto(`${site.address}#/pages/control/v2/session-edit?ay=1`)
  await tap('选择')
  await tap('cosy.corner.home')
  await tap('确定')
  await tap('添加')
  await page.getByRole('dialog', { name: '编辑场景' }).getByRole('textbox').first().fill('开场')
  await tap('场景文案')
  await text().fill('大家好')
  await page.reload()
  // Nothing is tapped after the reload, so the dialog has to open again by itself with its text.
  await expect.poll(() => text().inputValue()).toBe('大家好')
  await tap('完成')
  await see('大家好')
  await page.getByRole('dialog', { name: '编辑场景' }).getByLabel('返回').tap()
  await tap('直接退出')
  await see('cosy.corner.home')
})
