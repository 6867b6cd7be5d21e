import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { stack } from '@/platform/pages'
import { beSignedIn, bodiesAt, openPage, page, reopenPage, see, tap, toastText, waitFor } from '@tests/app'
import { loseAnswer, server } from '@tests/server'

const DETAIL = 'pages/community/detail/index'
const activity = (id: number) => server.world.activities.find((one) => one.id === id)!

const press = async (name: string) => userEvent.click(await page().findByRole('button', { name }))

beforeEach(beSignedIn)

it('likes an activity and takes it back, each time from what the server knows', async () => {
  await openPage(DETAIL, { id: 35, sys: 1 })
  const like = await page().findByRole('button', { name: '点赞量' })
  const { likes } = activity(35)
  await waitFor(() => expect(like.textContent).toContain(String(likes)))
  await userEvent.click(like)
  await waitFor(() => expect(like.textContent).toContain(String(likes + 1)))
  await userEvent.click(like)
  await waitFor(() => expect(activity(35).likedBy.size).toBe(0))
})

it('changes no like before it knows whether there is one', async () => {
  activity(35).likedBy.add('1001')
  const sent = bodiesAt(API.community.like)
  server.failNext(API.community.statisticsNum, { code: 500 })
  await openPage(DETAIL, { id: 35 })
  await see('立即参赛')
  const like = page().getByRole('button', { name: '点赞量' })
  await userEvent.click(like)
  await waitFor(() => expect(like.classList).toContain('lit'))
  await userEvent.click(like)
  await waitFor(() => expect(like.classList).not.toContain('lit'))
  expect(sent).toEqual([{ activityId: 35, likeStatus: 1 }])
})

it('says so when there is no such activity', async () => {
  server.failNext(API.community.detail, { data: null })
  await openPage(DETAIL, { id: 35 })
  await see('没有数据哦～')
  for (const name of ['分享', '点赞量', '评论'])
    expect(page().getByRole('button', { name })).toHaveProperty('disabled', true)
})

it('keeps a comment that was refused, and sends one once however often enter is pressed', async () => {
  await openPage(DETAIL, { id: 35 })
  await press('评论')
  const field = await page().findByPlaceholderText<HTMLInputElement>('文明发言，共建美好社交环境')
  server.failNext(API.community.comment, { code: 500 })
  await userEvent.type(field, '第一次参赛{enter}')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(field.value).toBe('第一次参赛')
  field.form?.requestSubmit()
  field.form?.requestSubmit()
  await waitFor(() => expect(field.value).toBe(''))
  await see('第一次参赛')
  expect(activity(35).comments.filter(({ text }) => text === '第一次参赛')).toHaveLength(1)
})

it('keeps a comment that is being written through a reload', async () => {
  const writing = async () => {
    await press('评论')
    return page().findByPlaceholderText<HTMLInputElement>('文明发言，共建美好社交环境')
  }
  await openPage(DETAIL, { id: 35 })
  await userEvent.type(await writing(), '第一次参赛')
  await reopenPage(DETAIL, { id: 35 })
  expect((await writing()).value).toBe('第一次参赛')
})

it('takes a comment whose answer was lost out of the field once the list shows it', async () => {
  await openPage(DETAIL, { id: 35 })
  await press('评论')
  const field = await page().findByPlaceholderText<HTMLInputElement>('文明发言，共建美好社交环境')
  loseAnswer(API.community.comment)
  await userEvent.type(field, '加油{enter}')
  await waitFor(() => expect(field.value).toBe(''))
  expect(toastText()).toBe('')
})

it('writes a comment once of which neither an answer nor the list has told', async () => {
  await openPage(DETAIL, { id: 35 })
  await press('评论')
  const field = await page().findByPlaceholderText<HTMLInputElement>('文明发言，共建美好社交环境')
  const before = activity(35).comments.length
  loseAnswer(API.community.comment)
  server.failNext(API.community.commentList, { code: 500 })
  await userEvent.type(field, '加油{enter}')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  expect(field.value).toBe('加油')
  await userEvent.type(field, '{enter}')
  await waitFor(() => expect(field.value).toBe(''))
  expect(activity(35).comments).toHaveLength(before + 1)
})

it('counts a copied link, which leads to the activity and names the member', async () => {
  const writeText = vi.spyOn(navigator.clipboard, 'writeText').mockResolvedValue()
  const { shares } = activity(35)
  await openPage(DETAIL, { id: 35, sys: 1 })
  await see('立即参赛')
  await press('分享')
  await tap('复制链接')
  await waitFor(() => expect(activity(35).shares).toBe(shares + 1))
  expect(writeText.mock.calls[0]?.[0]).toMatch(/#\/pages\/community\/detail\/index\?id=35&sys=1&mId=1001$/)
})

it.each([
  [35, '立即参赛', 'pages/community/works/index'],
  [34, '中奖了！去领奖', 'pages/community/award/index'],
])('leads on from activity %i by "%s"', async (id, text, route) => {
  await openPage(DETAIL, { id })
  await tap(text)
  expect(stack().at(-1)?.route).toBe(route)
})
