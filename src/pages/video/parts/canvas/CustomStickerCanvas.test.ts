import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { back, open } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { LayerType, type EditorLayer } from '@/types/layer'
import { VideoStatus } from '@/types/video'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { drag, layOutCanvas, shownLayers } from '@tests/canvas'
import { demo, holdNext, loseAnswer, server, signFiles } from '@tests/server'

const MATERIAL = 'pages/video/material/show'
const LILY = 301

const video = () => demo().videos[0]!
const key = () => `1/${video().id}`
const layers = () => demo().layers.get(key()) ?? []
const place = ({ aiEditor }: EditorLayer) => [
  aiEditor.positionLeft,
  aiEditor.positionTop,
  aiEditor.positionWidth,
  aiEditor.positionHeight,
]
const path = () => API.video.material.stickerList(1, video().id)

async function openCanvas(count: number) {
  await openPage(MATERIAL, { id: video().id })
  await see('图层')
  await waitFor(() => expect(shownLayers()).toHaveLength(count))
}

async function addSticker() {
  const count = shownLayers().length
  await tap('大促')
  await waitFor(() => expect(shownLayers()).toHaveLength(count + 1))
}

/** Keeps the server's answers back until it is called. */
function holdAnswers(): () => void {
  let release = () => {}
  const released = new Promise<void>((resolve) => (release = resolve))
  const ask = fetch
  globalThis.fetch = async (...request) => {
    const reply = await ask(...request)
    await released
    return reply
  }
  return release
}

beforeEach(() => {
  beSignedIn()
  layOutCanvas()
  video().record = { videoType: 1, step: 3 }
})

it('lays down a sticker that was tapped before the canvas has come', async () => {
  const answer = holdNext(path())
  await openPage(MATERIAL, { id: video().id })
  await tap('大促')
  answer()
  await waitFor(() => expect(shownLayers()).toHaveLength(1))
  expect(place(layers()[1]!)).toEqual([20, 50, 320, 160])
})

it('lays down one sticker for a double tap', async () => {
  await openCanvas(0)
  const sticker = await see('大促')
  sticker.click()
  sticker.click()
  await waitFor(() => expect(shownLayers().length).toBeGreaterThan(0))
  await waitFor(() => expect(notices.loading).toBeUndefined())
  expect(layers()).toHaveLength(2)
})

it('saves what a finger has moved once, and nothing after a tap', async () => {
  await openCanvas(0)
  await addSticker()
  expect(place(layers()[1]!)).toEqual([20, 50, 320, 160])
  const sent = bodiesAt(path())
  await drag(2, 1)
  await drag(30, 40)
  await drag(-10, 0)
  await waitFor(() => expect(place(layers()[1]!)).toEqual([40, 90, 320, 160]))
  expect(sent).toHaveLength(2)
})

it('puts back what could not be saved, says so and stays', async () => {
  await openCanvas(0)
  await addSticker()
  const before = shownLayers()[0]!.style.transform
  const answer = holdAnswers()
  server.failNext(path(), { code: 500 })
  await drag(30, 40)
  await tap('下一步')
  expect(shownLayers()[0]!.style.transform).not.toBe(before)
  answer()
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await waitFor(() => expect(shownLayers()[0]!.style.transform).toBe(before))
  expect(routes()).toEqual([MATERIAL])
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual(['pages/video/music/index']))
})

it('shows what the server has taken, though its answer was lost', async () => {
  await openCanvas(0)
  loseAnswer(path())
  await tap('大促')
  await waitFor(() => expect(shownLayers()).toHaveLength(1))
  const before = shownLayers()[0]!.style.transform
  loseAnswer(path())
  await drag(30, 40)
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  expect(shownLayers()[0]!.style.transform).not.toBe(before)
  expect(place(layers()[1]!)).toEqual([50, 90, 320, 160])
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual(['pages/video/music/index']))
})

it('takes the next tap after a lost load, though the server signs the pictures anew with each answer', async () => {
  signFiles()
  await openCanvas(0)
  await addSticker()
  loseAnswer(path())
  setInFront(false)
  setInFront(true)
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  await addSticker()
})

it('neither leads on with a sticker that a lost answer has hidden, nor adds it twice', async () => {
  await openCanvas(0)
  const { fetch } = server
  server.fetch = async (request) => {
    const reply = await fetch(request)
    if (new URL(request.url).pathname === path()) throw new TypeError('Failed to fetch')
    return reply
  }
  await tap('大促')
  await waitFor(() => expect(layers()).toHaveLength(2))
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  expect(shownLayers()).toHaveLength(0)
  server.fetch = fetch
  await tap('大促')
  await waitFor(() => expect(shownLayers()).toHaveLength(1))
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual(['pages/video/music/index']))
})

it('is left once all is saved, or at once by who insists', async () => {
  const HELP = 'pages/common/questons/index'
  for (const insists of [false, true]) {
    await openPage(HELP)
    open(MATERIAL, { id: video().id })
    await see('图层')
    await addSticker()
    const answer = holdAnswers()
    await drag(30, 40)
    back()
    expect(routes()).toEqual([HELP, MATERIAL])
    if (insists) back()
    else answer()
    await waitFor(() => expect(routes()).toEqual([HELP]))
    answer()
  }
})

it.each([
  ['moves', () => drag(30, 40)],
  ['adds', () => tap('大促')],
  ['removes', () => userEvent.click(page().getByLabelText('删除')).then(() => tap('确定删除'))],
  ['sorts', () => tap('图层').then(() => tap('保存'))],
])('%s nothing in a video that was paid for on another phone, and says so', async (_, change) => {
  await openCanvas(0)
  await addSticker()
  await drag(0, 0)
  await waitFor(() => page().getByLabelText('删除'))
  const before = structuredClone(layers())
  video().record.status = VideoStatus.generating
  await change()
  await waitFor(() => expect(routes()).toEqual(['pages/video/index']))
  expect([toastText(), layers()]).toEqual(['已付款，无需再次支付', before])
})

it('gives a new canvas its ground, in a size for ever, and the figure its place', async () => {
  video().record.peopleId = LILY
  demo().layers.set(key(), [])
  await openCanvas(1)
  await waitFor(() =>
    expect(layers().map(place)).toEqual([
      [0, 0, 348, 620],
      [0, 0, 348, 174],
    ]),
  )
  expect(layers()[0]).toMatchObject({
    type: LayerType.base,
    aiEditor: { canvasWidth: 348, canvasHeight: 620 },
  })
})

it('removes a sticker that is to go, and never the figure', async () => {
  video().record.peopleId = LILY
  const remove = () => page().queryByLabelText('删除')
  await openCanvas(1)
  await drag(0, 0)
  await waitFor(() => expect(remove()).toBeNull())
  await addSticker()
  await drag(0, 0)
  await userEvent.click(await waitFor(() => remove()!))
  await see('是否确定删除该素材？')
  await tap('确定删除')
  await waitFor(() => expect(layers().map(({ type }) => type)).toEqual([LayerType.base, LayerType.figure]))
  await waitFor(() => expect(shownLayers()).toHaveLength(1))
})
