import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { getToken } from '@/config/session'
import { open } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { userBack } from '@/platform/pages/start'
import { VideoStatus } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const OPENER = 'pages/common/policy/index'
const HERE = 'pages/video/people/index'
const NEXT = 'pages/video/timbre/index'
const LILY = 301
const PRIYA = 306
const OWN = 391
const { making, unpaid } = VideoStatus

const video = () => demo().videos[0]!
const chosen = () => page().queryByRole('radio', { checked: true })?.textContent

async function openStep(record: Partial<ReturnType<typeof video>['record']> = {}, query = {}) {
  video().record = { videoType: 1, status: making, step: 1, ...record }
  await openPage(OPENER)
  open(HERE, { id: video().id, ...query })
  await see('生活达人')
  await waitFor(() => page().getAllByRole('radio'))
}

beforeEach(beSignedIn)

it('saves the figure with the category that it was chosen from, whatever tab is open by then', async () => {
  await openStep()
  await tap('下一步')
  expect(toastText()).toBe('请选择您的形象')
  await tap('生活达人')
  await tap('普丽娅')
  await tap('定制形象')
  await see('添加定制')
  setInFront(false)
  setInFront(true)
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe(NEXT))
  expect(video().record).toMatchObject({ peopleType: 12, peopleId: PRIYA, peopleMaking: 1, step: 2 })
  expect(video().record.peopleMakingSource).toMatch(/priya\.mp4$/)
})

it('begins with the saved figure and goes back to the overview that has opened it', async () => {
  await openStep({ peopleType: -1, peopleId: OWN, step: 7 }, { isBack: 1 })
  expect(chosen()).toBe('我的形象')
  await tap('带货主播')
  await tap('莉莉')
  server.failNext(API.video.edit, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(chosen()).toBe('免费莉莉')
  server.failNext(API.video.edit, { code: 6053 })
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([OPENER]))
})

it('saves a figure that was chosen before the session was lost', async () => {
  await openStep({ peopleType: 11, peopleId: LILY, peopleMaking: 1, step: 7 })
  await tap('生活达人')
  await tap('普丽娅')
  server.failNext(API.video.edit, { code: 401 })
  await tap('下一步')
  await waitFor(() => expect(getToken()).toBe(''))
  beSignedIn()
  await openPage(HERE, { id: video().id })
  await waitFor(() => expect(chosen()).toMatch('普丽娅'))
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([HERE, NEXT]))
  expect(video().record.peopleId).toBe(PRIYA)
})

it('tells what figures cost', async () => {
  await openStep()
  const costs = async (tab: string, first: string) => {
    await tap(tab)
    await see(first)
    return page()
      .getAllByRole('radio')
      .map(({ textContent }) => textContent)
  }
  expect(await costs('带货主播', '莉莉')).toEqual(['免费莉莉', '免费马库斯', '会员专享索菲亚', '已购买艾莎'])
  expect(await costs('生活达人', '健司')).toEqual(['免费诺亚', '单次付费普丽娅', '已购买健司'])
  server.failNext(API.video.people.customList, { code: 500 })
  await tap('定制形象')
  await tap('重试')
  await see('添加定制')
})

it.each([
  ['untouched, without a question', {}, '', false],
  ['with a script and a voice', { step: 4 }, '', true],
  ['with an own figure', { peopleMaking: 0, peopleMakingSource: 'own.mp4' } as const, '', true],
  ['with a saved figure', { peopleId: LILY, peopleType: 11 }, '直接退出', true],
  ['paid for soon', { status: unpaid, peopleId: LILY }, '', true],
])('a record that is left %s', async (_, record, button, stays) => {
  const { id } = video()
  await openStep(record)
  userBack()
  if (button) await tap(button)
  await waitFor(() => expect(routes()).toEqual([OPENER]))
  expect(demo().videos.some((one) => one.id === id)).toBe(stays)
})

it('stays when another phone has gone on with it', async () => {
  await openStep()
  Object.assign(video().record, { step: 4, peopleId: LILY, realTextContent: '一盏灯' })
  const { id } = video()
  userBack()
  await waitFor(() => expect(routes()).toEqual([OPENER]))
  expect(video().id).toBe(id)
})

it('is left with the new choice saved, or at once by a second tap when the server is silent', async () => {
  await openStep()
  await tap('莉莉')
  userBack()
  await tap('保存')
  await waitFor(() => expect(routes()).toEqual([OPENER]))
  expect(video().record.peopleId).toBe(LILY)

  await openStep()
  server.failNext(API.video.del(video().id), 'silence')
  userBack()
  expect(routes()).toEqual([OPENER, HERE])
  userBack()
  expect(routes()).toEqual([OPENER])
})

it('leads to a figure of the own once the portrait is authorized, and keeps the saved choice', async () => {
  await openStep({ peopleType: -1, peopleId: OWN, peopleMakingSource: 'momo.mp4' })
  await tap('添加定制')
  await tap('取消')
  expect(chosen()).toBe('我的形象')
  Object.assign(demo().detail, { authImg: 'me.png', verifyVideoUrl: 'me.mp4' })
  await tap('添加定制')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/people/add'))
})

it('keeps the own video that the record has as its figure, unless another is chosen', async () => {
  const own = { peopleMaking: 0, peopleMakingSource: 'own.mp4', peopleName: '小莫' } as const
  await openStep({ ...own, peopleId: LILY, peopleType: 11 })
  expect(chosen()).toBe('小莫')
  await tap('莉莉')
  expect(chosen()).toBe('免费莉莉')
  await tap('小莫')
  await tap('下一步')
  await waitFor(() => expect(routes().at(-1)).toBe(NEXT))
  expect(video().record).toMatchObject(own)
})
