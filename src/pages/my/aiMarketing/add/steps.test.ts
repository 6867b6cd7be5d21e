import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { getToken } from '@/config/session'
import { back, open, stack } from '@/platform/pages'
import { bodiesAt, beSignedIn, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { reachEnd } from '@tests/intersection'
import { demo, holdNext, server } from '@tests/server'

beforeEach(beSignedIn)

const KEYWORDS = '请输入你的关键字(20行内）…'
const orders = () => server.world.orders
/** So many days from now. */
function dayIn(days: number): string {
  const day = new Date()
  day.setDate(day.getDate() + days)
  const parts = [day.getFullYear(), day.getMonth() + 1, day.getDate()]
  return parts.map((part) => String(part).padStart(2, '0')).join('-')
}
const composed = {
  shortVideoId: '8800',
  bagType: '2',
  aiMarketingBagId: '32',
  marketingBagStartTime: dayIn(3),
}
const openTexts = (more = {}) => openPage('pages/my/aiMarketing/add/setText', { ...composed, ...more })

it('composes a campaign step by step, and what was written stays while an earlier choice is changed', async () => {
  await openPage('pages/my/aiMarketing/index')
  await tap('去投放')
  await see('睡前仪式感：小兔子拍拍灯')
  await tap('下一步')
  expect(routes().at(-1)).toMatch(/video$/)
  await tap('睡前仪式感：小兔子拍拍灯')
  await tap('下一步')
  await see('Tiktok/英语')
  await see('13.9 - 18.9')
  await tap('流量增长')
  await tap('下一步')

  // Without a package only the day is kept.
  await see('新手体验包')
  await tap('下一步')
  await tap('确定')
  expect(toastText()).toBe('请选择套餐')
  expect(routes().at(-1)).toMatch(/package$/)
  await userEvent.click(page().getByRole('radio', { name: '欧美涨粉包' }))
  await tap('下一步')
  await tap('确定')
  await waitFor(() => expect(stack().at(-1)?.query).toEqual(composed))

  await fill(KEYWORDS, 'lamp{enter}{enter}gift')
  back()
  await userEvent.click(await waitFor(() => page().getByRole('radio', { name: '新手体验包' })))
  await tap('下一步')
  await tap('确定')
  await waitFor(() => expect(page().getByPlaceholderText(KEYWORDS)).toHaveProperty('value', 'lamp\n\ngift'))
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/common/pay/index'))
  expect(orders().map(({ request }) => request)).toEqual([
    {
      orderType: 18,
      adsCampaignMarketingDTO: {
        ...composed,
        aiMarketingBagId: '31',
        keywords: 'lamp,gift',
      },
    },
  ])
})

it('leads back to the day where that has passed before the order, and offers later ones', async () => {
  await openPage('pages/my/aiMarketing/add/package', composed)
  await tap('下一步')
  await tap('确定')
  await fill(KEYWORDS, 'lamp')
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 4 * 24 * 3_600_000 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('请选择期望开始时间'))
  expect(orders()).toEqual([])
  await tap('下一步')
  await tap('确定')
  await tap('下一步')
  await waitFor(() => expect(orders()).toHaveLength(1))
  expect(orders()[0]?.request).toMatchObject({ adsCampaignMarketingDTO: { marketingBagStartTime: dayIn(3) } })
})

it('draws hundreds of videos as the member scrolls', async () => {
  const [release] = demo().releases
  demo().releases = Array.from({ length: 241 }, (_, i) => ({ ...release!, id: 1000 + i }))
  await openPage('pages/my/aiMarketing/add/video')
  const drawn = () => page().getAllByRole('radio').length
  await waitFor(() => expect(drawn()).toBe(10))
  reachEnd()
  await waitFor(() => expect(drawn()).toBe(20))
})

it('asks for a copy only where sales are to grow, and keeps the texts of a refused order', async () => {
  await openTexts()
  await see('流量关键字')
  expect(page().queryByText('营销文案')).toBeNull()
  await openTexts({ bagType: '1' })
  await fill(KEYWORDS, 'lamp')
  await tap('下一步')
  await fill('请输入240字内的营销文案…', 'Buy it')
  server.failNext(API.common.saveOrder, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(orders()).toEqual([])
  // Nothing was ordered, so there is nothing to ask.
  await tap('下一步')
  await waitFor(() => expect(orders()).toHaveLength(1))
})

it('asks before it orders a second time what may stand in the list', async () => {
  const saved = bodiesAt(API.common.saveOrder)
  await openTexts({ keywords: 'lamp' })
  server.failNext(API.common.saveOrder, { status: 502 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  await tap('下一步')
  await see(/订单可能已经生成/)
  // By then the server has made up its mind.
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + 5000 })
  await tap('AI营销')
  await waitFor(() => expect(routes()).toEqual(['pages/my/aiMarketing/index']))
  await see('去投放')
  expect(saved).toHaveLength(1)
  // The list has shown that it does not.
  await openTexts({ keywords: 'lamp' })
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/common/pay/index'))
})

it('asks nothing after a reload while the order was only priced', async () => {
  const priced = bodiesAt(API.common.calcPrice)
  await openTexts({ keywords: 'lamp' })
  server.failNext(API.common.calcPrice, 'silence')
  await tap('下一步')
  await waitFor(() => expect(priced).toHaveLength(1))
  await openTexts(stack().at(-1)?.query)
  await tap('下一步')
  await waitFor(() => expect(orders()).toHaveLength(1))
})

it('has what was written when the session was lost for the member who signs in anew', async () => {
  await openTexts()
  await fill(KEYWORDS, 'lamp{enter}gift')
  server.failNext(API.common.calcPrice, { code: 401 })
  await tap('下一步')
  await waitFor(() => expect(getToken()).toBe(''))
  beSignedIn()
  await openTexts()
  await waitFor(() => expect(page().getByPlaceholderText(KEYWORDS)).toHaveProperty('value', 'lamp\ngift'))
})

it('leads back to the campaigns among which the ordered one stands, and stays where none was ordered', async () => {
  await openPage('pages/my/aiMarketing/index')
  await see('去投放')
  const texts = { keywords: 'lamp', marketingTerm: 'Buy it' }
  open('pages/my/aiMarketing/add/setText', { ...composed, ...texts, bagType: '1' })
  await see('营销文案')
  server.failNext(API.common.saveOrder, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(stack()[0]?.query).toEqual({})
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/common/pay/index'))
  back(2)
  await see('立即支付')
})

it('takes no second order while the first one is on its way', async () => {
  await openTexts({ keywords: 'lamp' })
  const answer = holdNext(API.common.saveOrder)
  await tap('下一步')
  await waitFor(() => expect(orders()).toHaveLength(1))
  await userEvent.click(await see('下一步'))
  expect(page().queryByText(/订单可能已经生成/)).toBeNull()
  answer()
  await waitFor(() => expect(routes().at(-1)).toBe('pages/common/pay/index'))
  expect(orders()).toHaveLength(1)
})

it('lets a target be chosen for a video of which nothing is known', async () => {
  server.failNext(API.my.aiMarketing.videoDetail, { data: null })
  await openPage('pages/my/aiMarketing/add/target', { id: 8800 })
  await see('暂无视频～')
  await tap('流量增长')
  await tap('下一步')
  expect(routes().at(-1)).toMatch(/package$/)
})

it('drops the lines that are too many', async () => {
  await openTexts()
  await userEvent.click(await waitFor(() => page().getByPlaceholderText(KEYWORDS)))
  await userEvent.paste(Array.from({ length: 25 }, (_, index) => `k${index}`).join('\n'))
  expect(toastText()).toBe('最多只能输入20行')
  expect(page().getByPlaceholderText<HTMLTextAreaElement>(KEYWORDS).value.split('\n')).toHaveLength(20)
})
