import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { open, stack } from '@/platform/pages'
import { LayerType } from '@/types/layer'
import { NOT_CHOSEN } from '@/types/video'
import { beSignedIn, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { layOutCanvas, shownLayers } from '@tests/canvas'
import { demo } from '@tests/server'

const ALL = 'pages/video/all/show'
const PAY = 'pages/video/pay/index'

const video = () => demo().videos[0]!
const layers = () => demo().layers.get(`1/${video().id}`) ?? []

beforeEach(() => {
  beSignedIn()
  layOutCanvas()
  video().record = { videoType: 1, step: 7 }
})

it.each([
  [1, ['语言文案', '选择音色', '选择形像', '切换图层', '添加素材', '背景选择']],
  [0, ['语言文案', '选择音色', '切换图层', '添加素材']],
])('leads from a video of type %i to each of its steps and back', async (videoType, expected) => {
  video().record.videoType = videoType
  await openPage(ALL, { id: video().id })
  const options = await waitFor(() => page().getByText('添加素材').closest('div')!)
  expect([...options.children].map(({ textContent }) => textContent.trim())).toEqual(expected)
  await tap('添加素材')
  const query = { id: String(video().id), isBack: '1' }
  await waitFor(() => expect(stack().at(-1)).toEqual({ route: 'pages/video/material/index', query }))
})

it('shows what another step has laid on the canvas', async () => {
  await openPage(ALL, { id: video().id })
  await see('添加素材')
  open('pages/video/bg/show', { id: video().id, isBack: 1 })
  await tap('直播间')
  await waitFor(() => expect(shownLayers()).toHaveLength(1))
  expect(layers()[1]).toMatchObject({ type: LayerType.background, id: 701, aiEditor: { positionLeft: 0 } })
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([ALL]))
  await waitFor(() => expect(shownLayers()).toHaveLength(1))
})

it('asks for the name of a video that has none before it is paid', async () => {
  const unnamed = demo().videos.find(({ name }) => !name.zh)!
  await openPage(ALL, { id: unnamed.id })
  await tap('开始生成')
  const field = await waitFor(() => page().getByPlaceholderText<HTMLInputElement>('输入名字'))
  expect(field.value).not.toBe('')
  await userEvent.clear(field)
  await tap('确定')
  expect(toastText()).toBe('请输入名字')
  await fill('输入名字', '夏天的风')
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([ALL, PAY]))
  expect(unnamed.record.title).toBe('夏天的风')
  await openPage(ALL, { id: unnamed.id })
  await tap('开始生成')
  await waitFor(() => expect(routes()).toEqual([ALL, PAY]))
})

it.each([
  ['language', 501, '选择语言', 'pages/video/text/index'],
  ['voice', undefined, '选择音色', 'pages/video/timbre/index'],
])('has a missing %s chosen before a video is paid', async (_, timbreId, confirm, step) => {
  Object.assign(video().record, { languageId: NOT_CHOSEN, timbreLanguageId: NOT_CHOSEN })
  Object.assign(video().record, { timbreMaking: 1, timbreId, realTextContent: '一盏灯' })
  await openPage(ALL, { id: video().id })
  await tap('开始生成')
  const dialog = within(await waitFor(() => page().getByRole('dialog')))
  await userEvent.click(dialog.getByText(confirm))
  await waitFor(() => expect(routes()).toEqual([ALL, step]))
  if (!timbreId) {
    await userEvent.click(await waitFor(() => page().getAllByRole('radio')[0]!))
    await tap('下一步')
    await waitFor(() => expect(routes()).toEqual([ALL, 'pages/video/text/index']))
  }
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([ALL]))
  await tap('开始生成')
  await waitFor(() => expect(routes()).toEqual([ALL, PAY]))
})

it('leads to no payment of a video that has lost its language on another phone', async () => {
  Object.assign(video().record, { timbreMaking: 1, timbreId: 501, timbreLanguageId: 501153 })
  await openPage(ALL, { id: video().id })
  await see('添加素材')
  Object.assign(video().record, { timbreId: 502, languageId: NOT_CHOSEN, timbreLanguageId: NOT_CHOSEN })
  await tap('开始生成')
  await waitFor(() => expect(page().getByRole('dialog').textContent).toContain('选择语言'))
  expect(routes()).toEqual([ALL])
})

it('orders the layers above their ground, with those that have come since', async () => {
  video().record.peopleId = 301
  await openPage(ALL, { id: video().id })
  await waitFor(() => expect(shownLayers()).toHaveLength(1))
  await tap('切换图层')
  layers().push({ ...layers()[1]!, uid: 7, type: LayerType.sticker })
  await tap('保存')
  await waitFor(() => expect(page().queryByText('保存')).toBeNull())
  const { base, figure, sticker } = LayerType
  expect(layers().map(({ type }) => type)).toEqual([base, figure, sticker])
  await waitFor(() => expect(shownLayers()).toHaveLength(2))
})
