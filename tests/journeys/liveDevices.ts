import { STORAGE } from '@/config/storage'
import { boundDevices } from '../../dev-server/devices/state'
import { member, tap } from './member'

/** The title of the member's latest session, which is published in these journeys. */
export const SESSION = '周五晚间家居专场'

export const devices = () => member.site.api.world.devices
export const session = () =>
  member.site.api.world.members.find(({ userName }) => userName === 'demo')!.liveSessions[0]!
export const isOnAir = () => devices().pc.onAir === session().liveSessionNo

/** On the page that stands on top: those beneath hold much of the same. */
export const see = (text: string | RegExp) =>
  member.page.locator('.page:not(.covered)').getByText(text, { exact: true }).waitFor()

/** The member's phone was linked with the machines of a live before. */
export async function haveLinked(): Promise<void> {
  const { pc, aiServer } = boundDevices(devices())
  const stored = { [STORAGE.liveBindDevice]: pc, [STORAGE.liveFindDevice]: aiServer }
  await member.page.evaluate((values) => {
    for (const [key, value] of Object.entries(values)) localStorage.setItem(key, JSON.stringify(value))
  }, stored)
}

/** From the list of sessions to the page on which the published one starts. */
export async function publish(): Promise<void> {
  const { page } = member
  await page.locator('header', { hasText: SESSION }).getByLabel('更多').tap()
  await tap('编辑')
  await tap('发布')
  await tap('立即开播')
  await page.waitForURL(/control\/components\/tips/)
  await see('提示：AI已生成，请开始AI直播。')
}

/** The live begins after a countdown. */
export async function start(): Promise<void> {
  await tap('立即开播')
  await tap('确定')
}
