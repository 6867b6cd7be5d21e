import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open, stack } from '@/platform/pages'
import { LayerType, type LayerPlacement } from '@/types/layer'
import { MatrixTaskStatus } from '@/types/matrix'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { drag, layOutCanvas, shownLayers } from '@tests/canvas'
import { demo, holdNext, learningTask, server, signFiles } from '@tests/server'

const HELP = 'pages/common/questons/index'
const CANVAS = 'pages/video/learningMatrix/material/show'
const ORDER = 'pages/video/learningMatrix/lists/index'
const VIDEOS = 'pages/video/learningMatrix/detail/index'

const id = 681
const task = () => learningTask(id)
const layers = (key: string) => demo().layers.get(key) ?? []
const types = (key: string) => layers(key).map(({ type }) => type)
const place = ({ positionLeft, positionTop, positionWidth, positionHeight }: LayerPlacement) => [
  positionLeft,
  positionTop,
  positionWidth,
  positionHeight,
]

async function openCanvas(query: object, count: number) {
  await openPage(HELP)
  open(CANVAS, { id, ...query })
  await see('图层')
  await waitFor(() => expect(shownLayers()).toHaveLength(count))
}

beforeEach(() => {
  beSignedIn()
  layOutCanvas()
})

it('puts the figure of a task on its canvas once, whoever that is, and leads to the order', async () => {
  const key = `3/${id}`
  const background = { matrixTaskShotId: id, businessType: 3, pageUrl: 'chooseImage' }
  await openCanvas(background, 1)
  expect(types(key)).toEqual([LayerType.base, LayerType.person])
  const atFirst = place(layers(key)[1]!.aiEditor)
  expect(atFirst).toEqual([348 - 140, 620 - 40 - 20, 80, 40])
  await drag(-100, -200)
  await waitFor(() => expect(place(layers(key)[1]!.aiEditor)).not.toEqual(atFirst))
  const moved = place(layers(key)[1]!.aiEditor)
  // It comes from the step before.
  expect(page().queryByLabelText('删除')).toBeNull()

  const other = task().record.peoplePicUrl!.replace('lily', 'priya')
  task().record.peoplePicUrl = other
  await openCanvas(background, 1)
  await waitFor(() => expect(layers(key)[1]).toMatchObject({ url: other, type: LayerType.person }))
  expect(place(layers(key)[1]!.aiEditor)).toEqual(moved)

  await tap('大促')
  await waitFor(() => expect(types(key)).toEqual([LayerType.base, LayerType.person, LayerType.sticker]))
  server.failNext(API.video.learningMatrix.setCamera.update, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([HELP, CANVAS])
  await tap('下一步')
  await waitFor(() => expect(stack().at(-1)).toEqual({ route: ORDER, query: { cutId: String(id) } }))
  expect(task().record.step).toBe(6)

  task().record.peoplePicUrl = ''
  back()
  await waitFor(() => expect(types(key)).toEqual([LayerType.base, LayerType.sticker]))
})

it('leaves a figure as it stands, though the server signs its picture anew with each answer', async () => {
  const background = { matrixTaskShotId: id, businessType: 3, pageUrl: 'chooseImage' }
  await openCanvas(background, 1)
  signFiles()
  await openCanvas(background, 1)
  await tap('大促')
  await waitFor(() => expect(types(`3/${id}`)).toContain(LayerType.sticker))
  // What is sent has the signature.
  expect(layers(`3/${id}`)[1]!.url).toMatch(/webp$/)
})

it('puts another figure where the last one was moved to meanwhile, once it knows', async () => {
  const key = `3/${id}`
  await openCanvas({ matrixTaskShotId: id, businessType: 3, pageUrl: 'chooseImage' }, 1)
  open(HELP)
  await waitFor(() => expect(routes()).toHaveLength(3))
  const figure = layers(key)[1]!
  figure.aiEditor = { ...figure.aiEditor, positionLeft: 7, positionTop: 70 }
  const other = task().record.peoplePicUrl!.replace('lily', 'priya')
  task().record.peoplePicUrl = other
  const answer = holdNext(API.video.material.stickerList(3, id))
  back()
  await new Promise((resolve) => setTimeout(resolve, 100))
  answer()
  await waitFor(() => expect(layers(key)[1]!.url).toBe(other))
  expect(place(layers(key)[1]!.aiEditor).slice(0, 2)).toEqual([7, 70])
})

it('puts the figure there before it leads on, also where the canvas has not come yet', async () => {
  server.failNext(API.video.material.stickerList(3, id), { code: 500 })
  await openPage(CANVAS, { id, matrixTaskShotId: id, businessType: 3, pageUrl: 'chooseImage' })
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([CANVAS, ORDER]))
  expect(types(`3/${id}`)).toEqual([LayerType.base, LayerType.person])
})

it('lays stickers over a shot without a picture of its own, and leads back to it', async () => {
  const shot = task().record.matrixTaskShotList![1]!
  const key = `2/${shot.id}`
  await openCanvas({ matrixTaskShotId: shot.id, businessType: 2, currIndex: 1 }, 0)
  await tap('大促')
  await waitFor(() => expect(types(key)).toEqual([LayerType.base, LayerType.sticker]))
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([HELP]))
  expect(task().record.step).toBe(5)
})

it('changes nothing in videos that another phone has had made meanwhile, and leads to them', async () => {
  const key = `3/${id}`
  await openCanvas({ matrixTaskShotId: id, businessType: 3, pageUrl: 'chooseImage' }, 1)
  const before = place(layers(key)[1]!.aiEditor)
  task().record.status = MatrixTaskStatus.generating
  await drag(-100, -200)
  await waitFor(() => expect(stack().at(-1)).toEqual({ route: VIDEOS, query: { cutId: String(id) } }))
  expect(layers(key).map(({ aiEditor }) => place(aiEditor))[1]).toEqual(before)
})
