import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { setVerifyStatus } from '@/config/session'
import { back, stack } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { placeDemoOrders } from '@dev-server/orders'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const HISTORY = 'pages/video/index'

beforeEach(() => {
  beSignedIn()
  setVerifyStatus(0)
})

/** Queries for the creation with this title. */
const creation = async (title: string) => within((await see(title)).closest<HTMLElement>('.creation')!)

/** Taps an entry of a creation's menu. */
async function choose(title: string, entry: string): Promise<void> {
  const { getByRole, findByText } = await creation(title)
  await userEvent.click(getByRole('button', { name: '更多' }))
  await userEvent.click(await findByText(entry))
}

it('opens at the tab and state of its address, where an unpaid task leads to its order', async () => {
  placeDemoOrders(server.world)
  await openPage(HISTORY, { type: 2, status: 4 })
  const unpaid = await creation('保温杯 5 个账号')
  expect(page().getAllByRole('article')).toHaveLength(4)
  expect(page().getByRole('button', { name: '待支付', pressed: true })).toBeTruthy()
  await userEvent.click(unpaid.getByRole('button', { name: '去支付' }))
  await waitFor(() => expect(routes()).toEqual([HISTORY, 'pages/common/pay/index']))
  expect(stack().at(-1)?.query).toMatchObject({ ot: '19', p: '80', b: '8000', cutId: '698' })
})

it('lists anew where a task leads nowhere, as another phone has deleted it', async () => {
  await openPage(HISTORY, { type: 2, status: 4 })
  const unpaid = await creation('保温杯 5 个账号')
  const { learningTasks } = demo()
  learningTasks.splice(
    learningTasks.findIndex(({ id }) => id === 698),
    1,
  )
  await userEvent.click(unpaid.getByRole('button', { name: '去支付' }))
  await waitFor(() => expect(page().queryByText('保温杯 5 个账号')).toBeNull())
})

it('asks before it leads to the payment of a video, and lists anew after a no', async () => {
  placeDemoOrders(server.world)
  await openPage(HISTORY)
  await tap('喝完咖啡也不掉色')
  demo().videos.find(({ id }) => id === 297)!.record.title = '别处改名'
  await tap('取消')
  await tap('别处改名')
  await see(/600 智慧豆或¥6$/)
  await tap('去支付')
  await waitFor(() => expect(stack().at(-1)?.query).toMatchObject({ ot: '3', p: '6', isBPay: 'Y' }))
})

it('leads to a new order where that of an unpaid video is gone', async () => {
  await openPage(HISTORY)
  await tap('喝完咖啡也不掉色')
  await waitFor(() =>
    expect(stack().at(-1)).toEqual({ route: 'pages/video/pay/index', query: { id: '297' } }),
  )
  await tap('智慧豆支付')
  await waitFor(() => expect(stack().at(-1)?.query).toMatchObject({ ot: '3', b: '600', shown: '600' }))
})

it('asks for a price that a video has lost, and pays nothing without one', async () => {
  placeDemoOrders(server.world)
  const video = { id: 297, title: '咖啡', status: 4, orderNo: 'QV1', orderStatus: 1 }
  server.failNext(API.video.list, { data: [video] })
  server.failNext(API.common.calcPrice, { code: 500 })
  await openPage(HISTORY)
  await tap('咖啡')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  expect(page().queryByText('去支付')).toBeNull()
  await tap('咖啡')
  await see(/600 智慧豆或¥6$/)
})

it('goes on with drafts, publishes finished videos, and does nothing for a tap on one', async () => {
  await openPage(HISTORY)
  await tap('床头蘑菇灯 30 秒讲解')
  expect(routes()).toEqual([HISTORY])
  await userEvent.click((await creation('床头蘑菇灯 30 秒讲解')).getByRole('button', { name: /发布/ }))
  expect(stack().at(-1)).toEqual({ route: 'pages/send/post/take-goods', query: { vId: '300', dur: '5' } })
  back()
  await userEvent.click(page().getAllByText('未命名')[0]!)
  await waitFor(() =>
    expect(stack().at(-1)).toEqual({ route: 'pages/video/people/index', query: { id: '296' } }),
  )
})

it('says that an export has failed, and lets the next one begin', async () => {
  await openPage(HISTORY)
  server.failNext('/media/clips/mushroom-lamp.mp4', { status: 502 })
  for (const outcome of ['保存失败，请重试！', '已保存到相册']) {
    await choose('床头蘑菇灯 30 秒讲解', '导出生成视频')
    await see(outcome)
    await tap('确定')
  }
})

it('renames and deletes in place, and keeps what the server refuses to delete', async () => {
  await openPage(HISTORY)
  await choose('冰块第二天还在', '重命名')
  await fill('请输入', '保温杯')
  await tap('确定')
  await see('保温杯')
  expect(toastText()).toBe('修改成功')

  server.failNext(API.video.del(298), { code: 500 })
  await choose('保温杯', '删除')
  await see('系统正在为您生成中，请您耐心等待一会儿！')
  await tap('确定删除')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await choose('保温杯', '删除')
  await tap('确定删除')
  await waitFor(() => expect(page().queryByText('保温杯')).toBeNull())
  expect(demo().videos.some(({ id }) => id === 298)).toBe(false)
})

it('knows the two kinds of matrix tasks apart, also by the same number', async () => {
  const { mixCutTasks, learningTasks } = demo()
  const remake = learningTasks.find(({ name }) => name.zh === '香水爆款再创')!
  remake.id = mixCutTasks.find(({ name }) => name.zh === '口红三色混剪')!.id
  await openPage(HISTORY, { type: 2 })
  await choose('香薰蜡烛 周末发布', '发布信息')
  expect(stack().at(-1)?.query).toEqual({ mixCutId: '696', mixType: '2', showType: '1' })
  back()
  await choose('兔子灯 20 条', '发布信息')
  expect(stack().at(-1)?.query).toEqual({ mixCutId: '695', showType: '1' })
  back()

  await choose('口红三色混剪', '重命名')
  await fill('请输入', '口红')
  await tap('确定')
  await see('口红')

  server.failNext(API.video.learningMatrix.other.deleteMatrix(remake.id), { code: 500 })
  await choose('香水爆款再创', '删除')
  await tap('确定删除')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(page().getByText('香水爆款再创')).toBeTruthy()
})

it('searches within a state, and a state or tab forgets the search', async () => {
  await openPage(HISTORY)
  const titles = () => page().getAllByRole('article').length
  await see('冰块第二天还在')
  await userEvent.click(page().getByRole('button', { name: '已生成' }))
  await waitFor(() => expect(page().queryByText('冰块第二天还在')).toBeNull())
  await userEvent.click(page().getByRole('button', { name: '搜索' }))
  await fill('请输入视频标题', '耳机')
  await userEvent.click(page().getAllByRole('button', { name: '搜索' }).at(-1)!)
  await waitFor(() => expect(page().queryByText('床头蘑菇灯 30 秒讲解')).toBeNull())
  expect(titles()).toBe(2)
  await tap('全部')
  await see('冰块第二天还在')
})

it('renames a picture, even to nothing, as the server has it by then, and deletes it', async () => {
  const { record } = demo().pictures.find(({ id }) => id === 899)!
  await openPage(HISTORY, { type: 3 })
  await choose('海边的墨镜', '重命名')
  await userEvent.clear(await page().findByDisplayValue('海边的墨镜'))
  record.prompt = 'written on another phone'
  const saves = bodiesAt(API.video.aigc.rename)
  await tap('确定')
  await waitFor(() => expect(page().queryByText('海边的墨镜')).toBeNull())
  expect(record).toMatchObject({ title: '' })
  expect(saves).toMatchObject([{ prompt: record.prompt }])
  await choose('精华液 白底图', '删除')
  await tap('确定删除')
  await waitFor(() => expect(demo().pictures).toHaveLength(4))
  await waitFor(() => expect(page().queryByText('精华液 白底图')).toBeNull())
})

it('is for verified members: a question that outlasts an app switch, and a no leads home', async () => {
  setVerifyStatus(1)
  await openPage(HISTORY)
  await see('去认证')
  setInFront(false)
  setInFront(true)
  await new Promise((resolve) => setTimeout(resolve))
  expect(routes()).toEqual([HISTORY])
  await tap('取消')
  await waitFor(() => expect(routes()).toEqual(['pages/home/index']))
})
