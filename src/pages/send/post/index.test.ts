import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { back, open, stack } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { getToken } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { setStorageValue } from '@/platform/storage'
import { notices } from '@/platform/notice'
import { beSignedIn, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, holdNext, server } from '@tests/server'
import { findMember } from '@dev-server/world'

const PUBLISH = '/member/video/publish'
const TOPICS = '/member/video/hotTopics'
const video = { vId: 300, platforms: '601,606', dur: 5 }
const fields = () => page().findAllByPlaceholderText<HTMLTextAreaElement>('请输入')
/** The account that is shown first when the page opens comes first. */
const texts = async () => (await fields()).map(({ value }) => value)
const releases = () => findMember(server.world, 'demo')!.releases

async function write(account: number, text: string) {
  await fields()
  const tab = page().getAllByRole('tab')[account]!
  await userEvent.click(tab)
  await waitFor(() => expect(tab.getAttribute('aria-selected')).toBe('true'))
  const field = (await fields()).find((one) => !one.closest('[inert]'))!
  await userEvent.clear(field)
  await userEvent.type(field, text)
}

/** Confirms the privacy sheet with the settings of the last time. */
async function publish() {
  await tap('下一步')
  await tap('一键设置')
  await tap('确认')
}

beforeEach(beSignedIn)

it('says what is missing, in the order of the page', async () => {
  await openPage('pages/send/post/index', video)
  const missing = async () => {
    await tap('下一步')
    return toastText()
  }
  await fields()
  expect(await missing()).toBe('请输入视频介绍以及名称')
  await write(1, 'A lamp')
  await fill('请输入视频标题', 'Lamp')
  expect(await missing()).toBe('请填写tiktok的描述文案')
  await write(0, 'Cosy')
  await tap('发到消息箱')
  expect(await missing()).toBe('请设置闹钟')
  expect(page().queryByText('立即发布')).toBeNull()
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2025-03-06T15:02') })
  await tap('设置闹铃')
  for (const turn of ['17时', '08日', '确定']) await tap(turn)
  await see('2025-03-08 17:02:00')
  await tap('设置闹铃')
  await tap('07日')
  await tap('确定')
  await see('2025-03-07 17:02:00')
  await tap('下一步')
  await see('请设置隐私信息')
})

it('writes the topics only where they were asked for, and keeps all else', async () => {
  await openPage('pages/send/post/index', { ...video, pId: 5001 })
  await fields()
  await write(0, 'One')
  await write(1, 'Two')
  await tap('热门话题')
  await tap('giftideas')
  await tap('完成')
  await waitFor(async () => expect(await texts()).toEqual(['Two#giftideas', 'One']))
  // From now on the accounts share what is written.
  await userEvent.click(page().getAllByText('单独编辑')[0]!)
  await see(/其他账号已填写的文案将被当前文案替换/)
  await tap('取消')
  expect(await texts()).toEqual(['Two#giftideas', 'One'])
  await userEvent.click(page().getAllByText('单独编辑')[0]!)
  await tap('确定')
  await write(0, 'All')
  expect(await texts()).toEqual(['All', 'All'])
})

it('sends a refused publication again, and the older copy of the page does not come back', async () => {
  const before = releases().length
  await openPage('pages/send/post/index', { ...video, platforms: '601', pId: 5001 })
  await fields()
  await write(0, 'forbidden')
  await tap('热门话题')
  await tap('giftideas')
  await tap('完成')
  await waitFor(async () => expect(await texts()).toEqual(['forbidden#giftideas']))
  await publish()
  await waitFor(() => expect(toastText()).toMatch(/违禁词/))
  await write(0, 'Fine')
  await publish()
  await waitFor(() => expect(routes().at(-1)).toBe('pages/send/releaseInformation/index'))
  expect(releases().length).toBe(before + 1)
  expect(releases()[0]).toMatchObject({ publications: [{ accountId: 601, desc: 'Fine' }] })
  back()
  expect(routes()).not.toContain('pages/send/post/index')
})

it('tells that a publication without an answer may have gone out, and where to look', async () => {
  // The list is looked at while the server may still be at it.
  vi.useFakeTimers({ toFake: ['Date'] })
  await openPage('pages/send/post/index', { ...video, platforms: '606' })
  await fields()
  await write(0, 'A lamp')
  await fill('请输入视频标题', 'Lamp')
  server.failNext(PUBLISH, { status: 504 })
  await publish()
  await waitFor(() => expect(notices.toast?.text).toMatch(/网络不佳/))
  await publish()
  await see(/视频可能已经发出/)
  await tap('发布列表')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/send/list/index'))
  expect(stack().at(-1)?.query).toEqual({ platform: 'youtube' })
  userBack()
  await publish()
  await tap('再次发布')
  await waitFor(() =>
    expect(stack()).toEqual([{ route: 'pages/send/list/index', query: { platform: 'youtube' } }]),
  )
})

it('has sent nothing where the phone had no network', async () => {
  await openPage('pages/send/post/index', { ...video, platforms: '601' })
  await fields()
  await write(0, 'Fine')
  const network = vi.spyOn(navigator, 'onLine', 'get').mockReturnValue(false)
  await publish()
  await waitFor(() => expect(toastText()).toMatch(/网络不佳/))
  network.mockReturnValue(true)
  await publish()
  await waitFor(() => expect(routes()).toEqual(['pages/send/list/index']))
})

it('leads back to the releases on the platform of the new one, also where they stood open', async () => {
  await openPage('pages/send/index')
  await tap('我的发布')
  await see('Tiktok')
  open('pages/send/post/index', { ...video, platforms: '606', pId: 5001 })
  await fields()
  await write(0, 'A lamp')
  await fill('请输入视频标题', 'Lamp')
  await publish()
  await waitFor(() => expect(routes().at(-1)).toBe('pages/send/releaseInformation/index'))
  userBack()
  await see('A lamp')
})

it('warns of every account that an unanswered publication of the video has named', async () => {
  const lose = async (vId: number) => {
    await openPage('pages/send/post/index', { ...video, vId, platforms: '601' })
    await fields()
    await write(0, 'Fine')
    server.failNext(PUBLISH, { status: 504 })
    await publish()
    await waitFor(() => expect(notices.toast?.text).toMatch(/网络不佳/))
  }
  await lose(300)
  await lose(299)
  // What was written for the one has not taken the place of the other's.
  await openPage('pages/send/post/index', { ...video, platforms: '601' })
  expect(await texts()).toEqual(['Fine'])
  await openPage('pages/send/post/index', { ...video, platforms: '606' })
  await fields()
  await write(0, 'A lamp')
  await fill('请输入视频标题', 'Lamp')
  await tap('下一步')
  await see('请设置隐私信息')
  await openPage('pages/send/post/index', { ...video, pId: 5001 })
  await fields()
  await write(0, 'Cosy')
  await write(1, 'A lamp')
  await fill('请输入视频标题', 'Lamp')
  await publish()
  await see(/视频可能已经发出/)
})

it.each([
  ['is there again for the member who signs in anew', undefined, 'Fine'],
  ['is not shown to another member', 7, ''],
])('what was written when the session was lost %s', async (_, otherMember, text) => {
  await openPage('pages/send/post/index', { ...video, platforms: '601' })
  await fields()
  await write(0, 'Fine')
  server.failNext(PUBLISH, { code: 401 })
  await publish()
  await waitFor(() => expect(routes()).toEqual(['pages/common/login/index']))
  await waitFor(() => expect(getToken()).toBe(''))
  beSignedIn()
  if (otherMember) setStorageValue(STORAGE.userId, otherMember)
  await openPage('pages/send/post/index', { ...video, platforms: '601' })
  expect(await texts()).toEqual([text])
  // The server has refused it: nothing can have gone out.
  await write(0, 'Fine')
  await tap('下一步')
  await see('请设置隐私信息')
})

it('keeps topics that were written when the session was lost, beside the texts of the page that asked', async () => {
  const openTopics = async () => {
    await openPage('pages/send/post/index', video)
    await fields()
    if (!(await texts()).includes('Two')) await write(1, 'Two')
    await tap('热门话题')
    return waitFor(() => page().getByPlaceholderText<HTMLTextAreaElement>(/输入你的话题/))
  }
  server.failNext(TOPICS, { code: 500 })
  await userEvent.type(await openTopics(), ' and more')
  server.failNext(TOPICS, { code: 401 })
  await tap('重试')
  await waitFor(() => expect(getToken()).toBe(''))
  beSignedIn()
  expect((await openTopics()).value).toBe('Two and more')
  userBack()
  await tap('保存')
  await waitFor(async () => expect(await texts()).toEqual(['Two and more', '']))
})

it('asks before texts are dropped on the way back', async () => {
  await openPage('pages/send/post/index', video)
  await fields()
  await write(1, 'Two')
  userBack()
  await tap('取消')
  expect(await texts()).toEqual(['', 'Two'])
  userBack()
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual(['pages/send/index']))
  await openPage('pages/send/post/index', video)
  expect(await texts()).toEqual(['', ''])
  userBack()
  expect(routes()).toEqual(['pages/send/index'])
})

it('publishes once though the member has left before the answer, and opened the page anew', async () => {
  const before = releases().length
  const openVideo = async () => {
    await openPage('pages/send/post/index', { ...video, platforms: '601,608' })
    await fields()
  }
  await openVideo()
  await write(0, 'Fine')
  await write(1, 'Fine')
  const answer = holdNext(PUBLISH)
  await publish()
  await waitFor(() => expect(releases().length).toBe(before + 1))
  userBack()
  demo().accounts.reverse()
  await openVideo()
  answer()
  await publish()
  await waitFor(() => expect(routes()).toEqual(['pages/send/list/index']))
  expect(releases().length).toBe(before + 1)
})

it('sends a text that was corrected while the wrong one went out, after a question', async () => {
  const before = releases().length
  const openWith = async (text: string) => {
    await openPage('pages/send/post/index', { ...video, platforms: '601' })
    await fields()
    await write(0, text)
  }
  await openWith('Wrong price')
  const answer = holdNext(PUBLISH)
  await publish()
  await waitFor(() => expect(releases()).toHaveLength(before + 1))
  userBack()
  await openWith('Right price')
  answer()
  await publish()
  await see(/修改前的内容已经提交发布/)
  await tap('发布列表')
  await waitFor(() => expect(stack().at(-1)?.query).toEqual({ platform: 'tiktok' }))
  userBack()
  expect(await texts()).toEqual(['Right price'])
  await publish()
  await waitFor(() => expect(routes()).toEqual(['pages/send/list/index']))
  expect(releases()).toHaveLength(before + 2)
  expect(releases()[0]).toMatchObject({ publications: [{ desc: 'Right price' }] })
})

it('remembers a publication that was left before its answer', async () => {
  const before = releases().length
  await openPage('pages/send/post/index', { ...video, platforms: '601' })
  await fields()
  await write(0, 'Fine')
  server.failNext(PUBLISH, { status: 504 })
  await publish()
  userBack()
  expect(routes()).toEqual(['pages/send/index'])
  await see('按佣金')
  // The accounts may be others by now.
  server.failNext(API.send.getPublistIds, { code: 500 })
  await openPage('pages/send/post/index', { ...video, platforms: '601' })
  await see('重试')
  expect(page().getByRole('button', { name: '下一步' })).toHaveProperty('disabled', true)
  await tap('重试')
  expect(await texts()).toEqual(['Fine'])
  await publish()
  await tap('再次发布')
  await waitFor(() => expect(routes()).toEqual(['pages/send/list/index']))
  expect(releases().length).toBe(before + 1)
  await openPage('pages/send/post/index', { ...video, platforms: '601' })
  expect(await texts()).toEqual([''])
})
