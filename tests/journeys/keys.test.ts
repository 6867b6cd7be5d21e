import type { Locator } from 'playwright-core'
import { expect, it } from 'vitest'
import { member, signIn } from './member'

const hasKeys = (button: Locator) =>
  expect.poll(() => button.evaluate((element) => element === document.activeElement)).toBe(true)

async function press(key: string, times: number) {
  for (let turn = 0; turn < times; turn++) await member.page.keyboard.press(key)
}

it('keeps keys in what lies over a page, and has them go on where they began once it has closed', async () => {
  const { page, site } = member
  const { login, videos } = site.api.world.members[0]!
  login.verifyStatus = 0
  await signIn()
  const guide = page.getByText('关闭教程')
  await guide.waitFor()
  await press('Tab', 1)
  await press('Enter', 1)
  await guide.waitFor({ state: 'detached' })

  await page.goto(`${site.address}#/pages/video/index`)
  await page.getByText('历史创作').waitFor()
  const play = page.getByLabel('播放').filter({ visible: true }).first()
  await play.press('Enter')
  await page.locator('.fullscreen').waitFor()
  for (let turn = 0; turn < 5; turn++) {
    await press('Tab', 1)
    expect(await page.locator('main :focus').count()).toBe(0)
  }
  await press('Escape', 1)
  await hasKeys(play)
  const dots = page.getByLabel('更多', { exact: true }).filter({ visible: true }).first()
  await dots.press('Enter')
  await press('Tab', (await page.getByRole('menuitem').count()) + 1)
  await hasKeys(dots)
  await page.getByRole('menu').waitFor({ state: 'detached' })
  await dots.press('Enter')
  await page.getByRole('menuitem', { name: '重命名' }).press('Enter')
  await page.getByRole('button', { name: '取消' }).press('Enter')
  await hasKeys(dots)

  const { id } = videos.find(({ name }) => name.zh === '晨跑耳机')!
  await page.goto(`${site.address}#/pages/video/generation/index?id=${id}`)
  const frame = page.getByRole('button', { name: '首帧' })
  await frame.press('Enter')
  await page.getByRole('button', { name: 'AI生成' }).press('Enter')
  await page.getByLabel('关闭').press('Enter')
  await hasKeys(frame)

  await page.goto(`${site.address}#/pages/order/index`)
  await page.getByRole('button', { name: '所有状态' }).press('Enter')
  await page.getByRole('button', { name: '待发货' }).press('Enter')
  await page.getByRole('button', { name: '确定' }).press('Enter')
  await hasKeys(page.getByRole('button', { name: '待发货' }))
})
