/*
 * Checks which services an account is offered, in which order and at what price. `offered` reduces
 * each service to its options as kind, sale type and price, so the expected lists stay readable.
 */
import { beforeEach, expect, test } from 'vitest'
import { store } from '@/app/store'
import { servicesFor } from './services'

/**
 * The fees name no standard hosting or showcase price, so these come out undefined, and YouTube
 * has no entry at all.
 */
const config = {
  cloudPhoneRenewOnePrice: 45,
  cloudPhoneRenewBuyOnePrice: 65,
  accountFeeList: [{ platform: 'tiktok', accountServiceTwoPrice: 199, linkShopPrice: 399 }],
}
const offered = (...query: [platform: string, accountTypeClass?: string]) =>
  servicesFor(config, ...query).map(({ options }) =>
    options.map(({ serviceType, saleType, price }) => [serviceType, saleType, price]),
  )

beforeEach(() => store.setLan('zh-CN'))

test('accounts of a class have one service, others choose, and only TikTok has a showcase', () => {
  expect(offered('tiktok', '1')).toEqual([[[4, undefined, 399]]])
  expect(offered('tiktok', '2')).toEqual([[[5, undefined, 399]]])
  const own = [
    [0, '2', 65],
    [0, '1', 45],
  ]
  const hosting = (price?: number) => [
    ['1', 1, undefined],
    ['2', 2, price],
  ]
  expect(offered('tiktok')).toEqual([own, hosting(199), [[3, undefined, undefined]]])
  expect(offered('youtube')).toEqual([own, hosting()])
})

test('the cloud phone can be free for an account that does not sell', () => {
  // Type 1 replaces the 45 yuan of the option without sales by 0; the one with sales stays at 65.
  const [own] = servicesFor({ ...config, cloudPhoneFeeType: 1 }, 'youtube')
  expect(own?.options.map(({ text }) => text)).toEqual(['带货, ￥65.00/月', '不带货, ￥0.00/月'])
})
