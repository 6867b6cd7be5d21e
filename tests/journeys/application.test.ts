import { expect, it } from 'vitest'
import { member, signIn, tap } from './member'

it('applies for two accounts, changes the order and pays it with beans', async () => {
  const { page, site } = member
  const demo = site.api.world.members.find(({ userName }) => userName === 'demo')!
  const known = demo.accounts.length
  await signIn()

  await page.goto(`${site.address}#/pages/my/third/index`)
  await tap('添加账号')
  await tap('新账号代理申请')
  await tap('确定')
  await tap('默认语言')
  await tap('确定')
  await page.getByPlaceholder('请输入数量').fill('2')
  await tap('确认')
  await page.getByText('￥39.80').waitFor()

  await tap('+ 去添加')
  await tap('账号分类')
  await tap('子账号')
  await tap('确定')
  await tap('跟随主账号')
  await tap('确定')
  await page.getByPlaceholder('请输入数量').fill('1')
  await tap('确认')
  await page.getByText('￥59.70').waitFor()
  await page.getByRole('button', { name: '删除' }).first().tap()
  await page.getByText('￥19.90').last().waitFor()
  await tap('下一步')

  await page.waitForURL(/pages\/my\/third\/index/)
  await page.getByText(/^agent\.tiktok/).waitFor()
  expect(demo.wallet.digitalCoinBalance).toBe(3010)
  expect(demo.accounts.slice(known)).toMatchObject([{ isMaster: '0', accountStatus: 4 }])
})
