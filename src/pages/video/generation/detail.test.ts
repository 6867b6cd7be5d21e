import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { back, open, stack } from '@/platform/pages'
import { VideoSource, VideoStatus, type DigitalVideo } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, tap, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const DETAIL = 'pages/video/generation/detail'
const { making, generating, generated, failed } = VideoStatus

const video = () => demo().videos[0]!

beforeEach(() => {
  beSignedIn()
  video().record = {
    videoSource: VideoSource.generation,
    status: generated,
    videoPlayTime: '01:30',
    videoSize: 1,
  }
})

const ACTIONS = ['重新编辑', '重新生成', '配音', '发布']

it.each<[string, Partial<DigitalVideo>, string[]]>([
  ['is done', {}, ACTIONS],
  ['is published', { published: 1 }, ['重新编辑', '重新生成', '发布']],
  ['has failed', { status: failed, rate: -1 }, ['重新编辑', '重新生成']],
  ['has failed and keeps its status', { status: generating, rate: -1 }, ['重新编辑', '重新生成']],
  ['has failed, which a text tells', { status: generating, rate: '-1' as never }, ['重新编辑', '重新生成']],
  ['is on its way', { status: generating, rate: 0 }, []],
])('offers what can be done with a video that %s', async (_, record, actions) => {
  Object.assign(video().record, record)
  await openPage(DETAIL, { id: video().id })
  await see('9:16')
  expect(ACTIONS.filter((name) => page().queryByRole('button', { name }))).toEqual(actions)
  expect(Boolean(page().queryByText('生成失败'))).toBe(Number(record.rate) === -1)
  expect(Boolean(page().queryByText('可以离开此页，制作不会中断'))).toBe(record.rate === 0)
  expect(Boolean(page().queryByLabelText('播放'))).toBe(actions.includes('发布'))
})

it.each([
  ['重新编辑', 0, 'pages/video/generation/index'],
  ['配音', 0, 'pages/video/generation/text'],
  ['发布', 0, 'pages/send/post/take-goods'],
  ['重新编辑', 1, 'pages/video/generation/index'],
  ['重新生成', 1, DETAIL],
])('%s leads on; published: %i', async (action, published, route) => {
  const { id, record } = video()
  Object.assign(record, { published })
  await openPage(DETAIL, { id })
  await tap(action)
  await waitFor(() =>
    expect(stack()).toMatchObject([{ route, query: action === '发布' ? { dur: '90' } : {} }]),
  )
  // A published video stays as it is.
  const [newest, before] = demo().videos
  if (published)
    expect([before, newest!.record.status]).toMatchObject([
      { id, record: { published } },
      action === '重新编辑' ? making : generating,
    ])
  else expect(newest!.id).toBe(id)
})

it('follows a video until it is made, through lost answers, and can be told to ask again', async () => {
  await openPage(DETAIL, { id: video().id })
  await tap('重新生成')
  await see(/生成中 \d+ %/)
  const askAgain = () => {
    open('pages/common/questons/index')
    back()
  }
  server.failNext(API.video.detail(video().id), { code: 500 })
  askAgain()
  video().job!.begun = 0
  await tap('重试')
  await see('发布')
  const asked = vi.spyOn(globalThis, 'fetch')
  askAgain()
  expect(routes()).toEqual([DETAIL])
  expect(
    asked.mock.calls.map(([request]) => String(request)).filter((url) => url.includes('/info/')),
  ).toEqual([])
})

it.each<[string, number]>([
  ['重新编辑', making],
  ['重新生成', generating],
])('%s leaves a video as it is that was published elsewhere meanwhile', async (action, status) => {
  const { id, record } = video()
  await openPage(DETAIL, { id })
  await see(action)
  record.published = 1
  await tap(action)
  await waitFor(() => expect(video()).toMatchObject({ record: { status, published: 0 } }))
  expect([video().id === id, record.status]).toEqual([false, generated])
})
