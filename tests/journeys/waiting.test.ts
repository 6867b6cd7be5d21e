import { expect, it } from 'vitest'
import { member, middleOf, signIn, tap } from './member'

/** From now on the server answers nothing. */
async function silence() {
  await member.page.route(`${member.site.api.world.base}/**`, () => {})
}

const waiting = () => member.page.getByRole('status')
const arrow = () => member.page.getByLabel('返回').filter({ visible: true }).last()

it('leaves the way back free while an answer is awaited, and nothing else', async () => {
  const { page } = member
  await page.getByLabel('反馈与帮助').tap()
  await tap('通过手机号码找回密码')
  await page.getByPlaceholder('请输入手机号码').filter({ visible: true }).fill('13800138000')
  await silence()
  const next = page.getByRole('button', { name: '下一步' }).filter({ visible: true })
  await next.tap()
  await tap('同意并继续')
  await waiting().waitFor()
  const [x, y] = await middleOf(next)
  const isCovered = ([x, y]: number[]) => !document.elementFromPoint(x!, y!)?.closest('button')
  expect(await page.evaluate(isCovered, [x, y])).toBe(true)

  await arrow().tap()
  await page.waitForURL(/questons/)
  await waiting().waitFor({ state: 'hidden' })
  await tap('通过手机号码找回密码')
  await page.waitForURL(/forgot/)
})

it('leads back from a page with a bar of its own that waits for an answer', async () => {
  const { page, site } = member
  await signIn()
  await page.goto(`${site.address}#/pages/common/package/index`)
  await tap('季度会员')
  await silence()
  await tap('立即开通')
  await tap('确定')
  await waiting().waitFor()
  await arrow().tap()
  await page.waitForURL(/home/)
})

it('asks whether to leave a payment that is not answered', async () => {
  const { page, site } = member
  await signIn()
  await page.goto(`${site.address}#/pages/common/package/index`)
  await tap('季度会员')
  await tap('立即开通')
  await tap('确定')
  await page.getByText('8800 豆 或').waitFor()
  await silence()
  await tap(/赏金支付/)
  await tap('确认支付')
  await waiting().waitFor()
  await arrow().tap()
  await tap('继续支付')
  await waiting().waitFor()
})
