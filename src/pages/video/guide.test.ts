import { beforeEach, expect, it } from 'vitest'
import { setLanguage } from '@/app/store'
import { API } from '@/config/api'
import { back, stack } from '@/platform/pages'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const GUIDE = 'pages/video/guide'

beforeEach(beSignedIn)

it.each([
  ['文生图', 'pages/video/textToImage/index', () => demo().pictures[0], { generatorType: 1 }],
  ['图生图', 'pages/video/imageToImage/index', () => demo().pictures[0], { generatorType: 2 }],
  ['AI人物驱动', 'pages/video/AiDriven/index', () => demo().videos[0], { videoSource: 7 }],
  ['视频拼接', 'pages/video/videoStitching/index', () => demo().videos[0], { videoSource: 8 }],
])('"%s" makes a new record at every tap and opens %s', async (card, route, newest, record) => {
  await openPage(GUIDE)
  const ids = []
  for (let n = 0; n < 2; n++) {
    await tap(card)
    await waitFor(() => expect(routes()).toEqual([GUIDE, route]))
    expect(newest()?.record).toMatchObject(record)
    expect(stack().at(-1)?.query).toMatchObject({ id: String(newest()?.id) })
    ids.push(newest()?.id)
    back()
  }
  expect(new Set(ids).size).toBe(2)
})

it('begins a matrix task with its goods', async () => {
  await openPage(GUIDE)
  await tap('矩阵制作')
  const route = 'pages/video/matrix/setTakeGoods/index'
  await waitFor(() => expect(routes()).toEqual([GUIDE, route]))
  const [task] = demo().mixCutTasks
  expect(task?.record).toEqual({ status: '0' })
  expect(stack().at(-1)?.query).toEqual({ cutId: String(task?.id) })
})

it.each([
  [1, 'pages/video/learningMatrix/setTakeGoods/index'],
  [2, 'pages/video/learningMatrix/accounts/index'],
  [3, 'pages/video/redrawingVideo/setRddrawingVideo/index'],
])('a remake that stands at step %i begins at %s', async (step, route) => {
  server.failNext(API.video.learningMatrix.other.add, { data: 700 })
  server.failNext(API.video.learningMatrix.other.detail(700), { data: { id: 700, step } })
  await openPage(GUIDE)
  await tap('爆款再创')
  await waitFor(() => expect(stack().at(-1)).toEqual({ route, query: { cutId: '700' } }))
})

it('stays when the server refuses, and follows the language', async () => {
  server.failNext(API.video.aigc.saveImage(1), { code: 500 })
  await openPage(GUIDE)
  await tap('文生图')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([GUIDE])
  setLanguage('en')
  await see('Convert Text To Picture')
  expect(page().getByText('爆款再创')).toBeTruthy()
  await tap('History')
  expect(routes()).toEqual([GUIDE, 'pages/video/index'])
})
