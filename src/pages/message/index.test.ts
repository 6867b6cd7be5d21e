import userEvent from '@testing-library/user-event'
import { beforeEach, describe, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open, stack } from '@/platform/pages'
import type { MessageItem } from '@/types/message'
import { beSignedIn, openPage, page, see, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const MESSAGES = 'pages/message/index'

const message = (jumpType: number, jumpJson?: string): MessageItem => ({
  messageId: 1,
  typeStr: '消息',
  content: '内容',
  jumpType,
  jumpJson,
})

beforeEach(beSignedIn)

describe('message list', () => {
  it('counts as read once the app has opened it, and is up to date whenever it is shown', async () => {
    const { messages } = demo()
    const isRead = () => messages.every(({ read }) => read)
    await openPage(MESSAGES)
    await see(/成交 2 单/)
    expect(isRead()).toBe(false)
    await openPage('pages/common/questons/index')
    open(MESSAGES)
    await waitFor(() => expect(isRead()).toBe(true))
    const [newest] = await page().findAllByText('查看订单')
    await userEvent.click(newest!)
    messages.unshift({ ...messages[0]!, id: 1000, content: { zh: '刚刚成交一单', en: '' } })
    back()
    await see('刚刚成交一单')
    expect(page().getAllByRole('article')).toHaveLength(10)
  })

  const orders = '{"orderNoList":["A1","A2"]}'
  const [order, wallet, activity] = [
    'pages/order/index',
    'pages/my/wallet/index',
    'pages/community/detail/index',
  ]
  it.each([
    [message(0), '去查看', MESSAGES, {}],
    [message(1, orders), '查看订单', order, { oNList: 'A1,A2' }],
    [message(2, orders), '查看订单', order, { oNList: 'A1,A2' }],
    [message(3), '查看订单', order, { oNList: '' }],
    [message(4), '去发布', 'pages/send/index', {}],
    [message(5), '去查看', 'pages/send/list/index', {}],
    [message(6), '去查看', 'pages/product/index', {}],
    [message(7), '去查看', wallet, {}],
    [message(8, '35'), '去查看', activity, { id: '35' }],
    [message(9), '去查看', wallet, {}],
    [message(10), '去查看', wallet, {}],
    [message(11), '去查看', 'pages/product/index', { isMy: 'false', sp: 'msg' }],
    [message(12, '"36"'), '去查看', activity, { id: '36' }],
    [message(13), '去查看', wallet, {}],
    [message(14, 'no JSON'), '去查看', MESSAGES, {}],
  ])('leads from %j by "%s" to %s', async (shown, label, route, query) => {
    server.failNext(API.message.list, { data: [shown] })
    await openPage(MESSAGES)
    await userEvent.click(await see(label))
    expect(stack().at(-1)).toEqual({ route, query })
  })
})
