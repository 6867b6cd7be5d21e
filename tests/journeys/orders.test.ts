import { expect, it } from 'vitest'
import { member, signIn, tap } from './member'

it('follows an order from its message to its parcel', async () => {
  const { page } = member
  await signIn()
  await tap('关闭教程')
  await page.getByAltText('消息列表').tap()
  const message = page.getByRole('article').filter({ hasText: 'QO88410799' })
  await message.getByRole('button').tap()

  const order = page.getByRole('article').filter({ hasText: '订单号：QO88410799' })
  await order.waitFor()
  await page.getByText('没有更多了').filter({ visible: true }).waitFor()
  await order.getByRole('heading').tap()
  await page.getByText('真无线降噪耳机').filter({ visible: true }).waitFor()
  await page.getByText('杭州市').waitFor()

  await tap('查看物流')
  const way = page.getByRole('listitem').filter({ visible: true })
  await way.first().getByText('已签收').waitFor()
  expect(await way.last().innerText()).toContain('快件已揽收')
})
