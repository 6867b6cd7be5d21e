import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { MakingType } from '@/types/video'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { mountIn, take } from '@tests/component'
import { learningTask, server } from '@tests/server'
import { useMatrixTask } from '../../parts/learning/task'
import SetTimbre from '../setCamera/parts/SetTimbre.vue'

const VOICE = 'pages/video/learningMatrix/setTimbre/index'
const ORDER = 'pages/video/learningMatrix/lists/index'
const { updatePublish } = API.video.learningMatrix.other
const SELLING = 21

const task = () => learningTask(682)
const canGoOn = () =>
  waitFor(() => expect(page().getByText('下一步').closest('[aria-disabled=true]')).toBeNull())

beforeEach(beSignedIn)

it('gives a task without a name both, and keeps the choice that the server did not take', async () => {
  Object.assign(task(), { name: { zh: '', en: '' } })
  await openPage(VOICE, { cutId: task().id })
  await tap('热情带货')
  await see('露比')
  await tap('下一步')
  expect(toastText()).toBe('请先选择您的音色')

  await tap('露比')
  await canGoOn()
  await tap('下一步')
  await waitFor(() => expect(page().getByPlaceholderText('输入标题')).not.toHaveProperty('value', ''))
  await fill('输入标题', '夏天')
  await tap('取消')
  await tap('下一步')
  server.failNext(updatePublish, { code: 500 })
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([VOICE])
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([VOICE, ORDER]))
  expect(task().record).toMatchObject({
    name: '夏天',
    step: 4,
    timbreType: SELLING,
    timbreIds: '501',
    timbreMaking: MakingType.library,
  })
})

it('shows the voice that a task has, and goes on at once with the one that it has by then', async () => {
  Object.assign(task().record, { timbreType: SELLING, timbreIds: 501, timbreMaking: MakingType.library })
  await openPage(VOICE, { cutId: task().id })
  await waitFor(() => expect(page().getByRole('radio', { checked: true }).textContent).toBe('露比'))
  task().record.timbreIds = 503
  const bodies = bodiesAt(updatePublish)
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([VOICE, ORDER]))
  const voice = { timbreType: SELLING, timbreIds: 503, timbreMaking: MakingType.library }
  expect(bodies).toMatchObject([{ title: '保温杯 找个好声音', ...voice, step: 4 }])
})

it('leads back to the steps behind it', async () => {
  await openPage(VOICE, { cutId: task().id })
  await tap('设置镜头')
  await waitFor(() => expect(routes()).toEqual(['pages/video/learningMatrix/setCamera/index']))
})

it('can be done without leaving the shots', async () => {
  const SHOTS = 'pages/common/questons/index'
  await openPage(SHOTS, { cutId: task().id })
  mountIn(SetTimbre, { task: take(() => useMatrixTask()) }).init()
  await tap('热情带货')
  await tap('露比')
  await waitFor(() => expect(page().getByText('确定').closest('[aria-disabled=true]')).toBeNull())
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([SHOTS, ORDER]))
  expect(task().record).toMatchObject({ timbreType: SELLING, timbreIds: '501' })
})
