import { describe, expect, it } from 'vitest'
import { OrderType, PayType } from '@/types/order'
import { automaticChoice, isCovered, offeredTypes } from './payTypes'

const { wechat, alipay, paypal, beans, balance, apple, reward } = PayType
const funds = { beanBanlace: 0, rewardAmount: 0, shouldBalancePrice: 600, shouldPrice: '6.00' }

describe('ways to pay', () => {
  const allowed = [reward, apple, balance, beans, alipay, wechat]

  it.each([
    ['Android', OrderType.membership, false, [wechat, alipay, beans, reward]],
    ['iOS', OrderType.membership, true, [beans, apple]],
    ['iOS, goods to be sent', OrderType.sample, true, [wechat, alipay, beans, reward]],
  ])('are those that the server and the phone allow: %s', (_, orderType, isIos, offered) => {
    expect(offeredTypes(allowed, orderType, isIos)).toEqual(offered)
  })

  it.each([
    ['beans, exactly enough', beans, { beanBanlace: 600 }, true],
    ['too few beans', beans, { beanBanlace: 599 }, false],
    ['no beans for a price of none', beans, { shouldBalancePrice: 0 }, false],
    ['reward balance, exactly enough', reward, { rewardAmount: 6 }, true],
    ['too little reward balance', reward, { rewardAmount: 5.99 }, false],
    ['no balance needed', paypal, {}, true],
  ])('need a balance that covers the price: %s', (_, type, own, covered) => {
    expect(isCovered(type, { ...funds, ...own })).toBe(covered)
  })
})

describe('the choice made for the member', () => {
  const rich = { beanBanlace: 600, rewardAmount: 6 }

  it.each([
    ['beans preferred and enough', [wechat, beans], rich, { isBeanPay: true }, beans, true],
    ['beans preferred, too few', [wechat, beans], {}, { isBeanPay: true }, wechat, false],
    ['Apple', [beans, apple], rich, { isIos: true }, apple, true],
    ['beans before Apple', [beans, apple], rich, { isIos: true, isBeanPay: true }, beans, true],
    ['enough beans: none', [wechat, beans], rich, {}, undefined, false],
    ['too few beans: the next that can pay', [beans, reward], { rewardAmount: 6 }, {}, reward, false],
    ['nothing can pay', [beans, reward], {}, {}, undefined, false],
  ])('%s', (_, offered, own, settings, payType, isFinal) => {
    const choice = automaticChoice(
      offered,
      { ...funds, ...own },
      { isBeanPay: false, isIos: false, ...settings },
    )
    expect(choice).toEqual({ payType, isFinal })
  })
})
