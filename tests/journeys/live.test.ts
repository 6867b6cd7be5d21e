import { expect, it } from 'vitest'
import { pcCode } from '../../dev-server/devices/state'
import { holdCode } from './camera'
import { haveLinked } from './liveDevices'
import { member, signIn, tap } from './member'

const SESSION = '周五晚间家居专场'

const devices = () => member.site.api.world.devices
const session = () =>
  member.site.api.world.members.find(({ userName }) => userName === 'demo')!.liveSessions[0]!

/** Pages beneath hold much of the same. */
const see = (text: string | RegExp) =>
  member.page.locator('.page:not(.covered)').getByText(text, { exact: true }).waitFor()

async function linkDevices() {
  const { page, site } = member
  await page.goto(`${site.address}#/pages/control/v2/scan`)
  await holdCode(page, JSON.stringify(pcCode(devices())))
  await tap('扫码关联')
  await tap('确认关联')
  const server = page.getByText(devices().aiServer.name).locator('xpath=ancestor::*[contains(., "连接")][1]')
  await server.getByText('连接', { exact: true }).tap()
  await page.waitForURL(/control\/v2\/session/)
}

async function openSessions() {
  const { page, site } = member
  await haveLinked()
  await page.goto(`${site.address}#/pages/control/v2/session`)
}

/** From the list of sessions to the page on which the published one starts. */
async function publish() {
  const { page } = member
  await page.locator('header', { hasText: SESSION }).getByLabel('更多').tap()
  await tap('编辑')
  await tap('发布')
  await tap('立即开播')
  await page.waitForURL(/control\/components\/tips/)
  await see('提示：AI已生成，请开始AI直播。')
}

async function start() {
  await tap('立即开播')
  await tap('确定')
}

const isOnAir = () => devices().pc.onAir === session().liveSessionNo

it('links a phone with the machines of a live, publishes a session, starts it and ends it', async () => {
  const { page } = member
  const sounds: string[] = []
  page.on('request', (request) => sounds.push(...(/\d+_\d+\.wav/.exec(request.url()) ?? [])))
  await signIn()
  await linkDevices()
  await publish()
  await start()
  await see('正在直播')
  expect(isOnAir()).toBe(true)
  const [first, second] = session().sceneList!.flatMap(({ sceneTextList = [] }) => sceneTextList)
  await expect
    .poll(() => sounds, { timeout: 20_000 })
    .toEqual([first, second].map((text) => `${text!.turnNo}_${text!.id}.wav`))

  await tap('结束直播')
  await see('立即开播')
  expect(isOnAir()).toBe(false)
})

it('starts a live at the second try when the PC was busy before', async () => {
  const { page } = member
  await signIn()
  await openSessions()
  await publish()
  devices().pc.onAir = 'another'
  await start()
  await page.getByText('当前已有直播正在进行，请先结束').waitFor()
  devices().pc.onAir = undefined
  await start()
  await see('正在直播')
  expect(isOnAir()).toBe(true)

  await page.locator('.page:not(.covered)').getByLabel('返回').tap()
  await tap('确定')
  await page.locator('header', { hasText: SESSION }).getByText('直播结束').waitFor()
  expect(isOnAir()).toBe(false)
})

it('does not take a live for ended while the network is gone', async () => {
  const { page, context } = member
  await signIn()
  await openSessions()
  await publish()
  await start()
  await see('正在直播')
  await context.setOffline(true)
  await tap('结束直播')
  await see(/正在确认是否在直播/)
  await page.waitForTimeout(5000)
  await see(/正在确认是否在直播/)
  await context.setOffline(false)
  await see('正在直播')
  expect(isOnAir()).toBe(true)

  await tap('结束直播')
  await see('立即开播')
  expect(isOnAir()).toBe(false)
})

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
  expect(members[0]!.liveSessions[0]).toMatchObject({ cameraType: 3 })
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
  await expect.poll(() => text().inputValue()).toBe('大家好')
  await tap('完成')
  await see('大家好')
  await page.getByRole('dialog', { name: '编辑场景' }).getByLabel('返回').tap()
  await see('cosy.corner.home')
})
