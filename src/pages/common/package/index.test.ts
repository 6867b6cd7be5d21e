import { beforeEach, expect, it } from 'vitest'
import { setInFront } from '@/platform/pages/stack'
import { beSignedIn, openPage, page, routes, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

beforeEach(beSignedIn)

it('shows the price of the first period and what it saves, to the cent', async () => {
  await openPage('pages/common/package/index')
  await page().findByText('￥19.90')
  page().getByText('立省 10.10')
})

it('asks for a package and for consent to its terms before it orders', async () => {
  await openPage('pages/common/package/index')
  await tap('立即开通')
  expect(toastText()).toBe('请选择要开通的会员套餐')
  await tap('连续包月')
  await page().findByText('每月自动续费，到期按30元续费，可随时取消')
  await tap('立即开通')
  await page().findByText('我已阅读并同意《会员协议》《自动续费规则》,确认并开通该套餐。')
  expect(server.world.orders).toEqual([])
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual(['pages/common/package/index', 'pages/common/pay/index']))
  expect(server.world.orders.at(-1)?.request).toEqual({ orderType: 2, vipId: 1, autoSign: 1 })
})

it('follows a price that changes while the member is away', async () => {
  await openPage('pages/common/package/index')
  await tap('连续包月')
  const feeConfig = { autoEnewal: 1, price: 35, firstPrice: 25 }
  const packages = [{ id: 1, uid: 'vip-1', chargeMemberName: '连续包月', feeConfig }]
  server.failNext('/digital/vip/config/list', { data: packages })
  setInFront(false)
  setInFront(true)
  await page().findByText('每月自动续费，到期按35元续费，可随时取消')
})

it('calls nobody a stranger whose membership did not come', async () => {
  server.failNext('/digital/vip/config/info', { code: 500 })
  await openPage('pages/common/package/index')
  await page().findByText('连续包月')
  expect(page().getByText('--')).toBeTruthy()
  expect(page().queryByText('您还没有开通会员套餐')).toBeNull()
})

it('lets a member cancel the renewal', async () => {
  const member = demo()
  Object.assign(member, { renews: true, vip: { vipMember: 2, vipExpireTime: '2030-01-02 03:04:05' } })
  await openPage('pages/common/package/index')
  await page().findByText('会员有效期至 2030-01-02')
  expect(page().queryByText('取消自动续费')).toBeNull()
  await tap('连续包月')
  await tap('取消自动续费')
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('已取消'))
  expect(member.renews).toBe(false)
})
