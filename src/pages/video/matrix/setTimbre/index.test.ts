import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, stack } from '@/platform/pages'
import { MakingType } from '@/types/video'
import { beSignedIn, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const VOICE = 'pages/video/matrix/setTimbre/index'
const ORDER = 'pages/video/matrix/lists/index'
const SELLING = 21

const task = () => demo().mixCutTasks.find(({ id }) => id === 702)!
const title = () => waitFor(() => page().getByPlaceholderText<HTMLInputElement>('输入标题'))

beforeEach(() => {
  beSignedIn()
  Object.assign(task().record, { name: '', timbreType: SELLING })
})

it('gives the task a voice that speaks all its languages, and a title', async () => {
  await openPage(VOICE, { cutId: task().id })
  await see('露比')
  await tap('下一步')
  expect(page().queryByText('确定')).toBeNull()

  await tap('露比')
  await waitFor(() => expect(page().getByText('下一步').closest('[aria-disabled=true]')).toBeNull())
  await tap('下一步')
  const proposed = (await title()).value
  expect(proposed).not.toBe('')
  await fill('输入标题', '夏天')
  await tap('取消')
  await tap('下一步')
  expect((await title()).value).toBe('夏天')

  server.failNext(API.video.matrix.update, { code: 6021 })
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await fill('输入标题', '')
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([VOICE, ORDER]))
  expect(task().record).toMatchObject({
    step: 4,
    timbreType: SELLING,
    timbreIds: '501',
    timbreMaking: MakingType.library,
    name: '',
  })
})

it('begins with the title that the task has, and leads back to the steps behind it', async () => {
  task().record.name = '秋天'
  await openPage(VOICE, { cutId: task().id })
  await tap('露比')
  await waitFor(() => expect(page().getByText('下一步').closest('[aria-disabled=true]')).toBeNull())
  await tap('下一步')
  expect((await title()).value).toBe('秋天')
  await tap('取消')
  await tap('设置镜头')
  await waitFor(() => expect(routes()).toEqual(['pages/video/matrix/setCamera/index']))
})

it('lets the member record a voice in place of those', async () => {
  Object.assign(demo().detail, { authImg: 'https://x/face.png', verifyVideoUrl: 'https://x/face.mp4' })
  await openPage(VOICE, { cutId: task().id })
  await tap('露比')
  await waitFor(() => page().getByRole('radio', { checked: true }))
  await tap('自定义')
  ;(await waitFor(() => page().getByLabelText('添加'))).click()
  const query = { id: String(task().id), type: '2', step: '4' }
  await waitFor(() => expect(stack().at(-1)).toEqual({ route: 'pages/video/timbre/add', query }))
  back()
  await tap('热情带货')
  await tap('下一步')
  expect(toastText()).toBe('请先选择您的音色')
  expect(page().queryByRole('radio', { checked: true })).toBeNull()
})
