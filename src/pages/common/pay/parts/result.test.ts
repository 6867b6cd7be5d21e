import { describe, expect, it } from 'vitest'
import { setLanguage } from '@/app/store'
import { OrderType } from '@/types/order'
import { exitOf, resultTexts } from './result'

const order = { shouldBalancePrice: 600, cutId: '7', hasPayStatus: true }

describe('the end of a payment', () => {
  const { beans, membership, video, giftPack, mixCut, platformAccounts } = OrderType
  const { cloudPhone, sample, aiMarketing, learningMatrix } = OrderType
  const routes = [
    'pages/my/index',
    'pages/my/wallet/index',
    'pages/my/third/index',
    'pages/my/charge/index',
    'pages/common/pay/index',
  ]

  it.each([
    ['beans to the wallet', beans, true, { back: 3 }],
    ['a membership to the mine tab', membership, false, { tab: 'pages/my/index' }],
    ['a video to the bottom page, without a list of videos', video, true, { back: 4 }],
    ['the gift pack one page back', giftPack, false, { back: 1 }],
    ['accounts to their list', platformAccounts, true, { back: 2 }],
    ['a cloud phone one page back', cloudPhone, true, { back: 1 }],
    ['a paid sample to the samples', sample, true, { replace: 'pages/product/sampleOrder/index' }],
    ['an unpaid sample one page back', sample, false, { back: 1 }],
    ['a campaign to the bottom page, without their list', aiMarketing, true, { back: 4 }],
    [
      'a mix-cut task to the matrix tasks',
      mixCut,
      false,
      { replace: 'pages/video/index', query: { type: 2 } },
    ],
    [
      'a paid learning-matrix task to its publishing',
      learningMatrix,
      true,
      { replace: 'pages/video/learningMatrix/setPost/index', query: { cutId: '7' } },
    ],
    [
      'an unpaid learning-matrix task to the unpaid tasks',
      learningMatrix,
      false,
      { replace: 'pages/video/index', query: { type: 2, status: 4 } },
    ],
  ])('leads %s', (_, orderType, isSuccess, exit) => {
    expect(exitOf({ ...order, orderType, isSuccess }, routes)).toEqual(exit)
  })

  it('leads a mix-cut task that was given up one page back', () => {
    expect(exitOf({ ...order, orderType: mixCut, isSuccess: false, hasPayStatus: false }, routes)).toEqual({
      back: 1,
    })
  })

  it.each([
    ['zh-CN', beans, true, '支付成功', '您已经获得600智慧豆', '点击返回'],
    ['en', beans, true, 'Payment successful', 'You have already obtained 600 Zhihui Bean', 'Return'],
    ['zh-CN', giftPack, false, '支付失败', '您的入驻大礼包购买失败～', '重新支付'],
    ['zh-CN', mixCut, true, '支付成功', undefined, '点击返回'],
  ])('is told in %s', (lan, orderType, isSuccess, title, desc, text) => {
    setLanguage(lan)
    expect(resultTexts({ ...order, orderType, isSuccess })).toEqual({ title, desc, text })
  })
})
