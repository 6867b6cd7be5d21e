import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import type { MatrixTaskShot } from '@/types/learningMatrix'
import { beSignedIn, openPage, page, pickFile, see, tap, toastText, waitFor } from '@tests/app'
import { layOutCanvas } from '@tests/canvas'
import { mountIn } from '@tests/component'
import { server } from '@tests/server'
import ReplaceElement from './ReplaceElement.vue'

const shotVideoUrl = 'http://localhost:8787/media/clips/candle.mp4'

/** The tests' browser reads no videos: here one is as the server's are, and its pictures tell when they were taken. */
function showVideos() {
  let time = 0
  const tell = (video: HTMLMediaElement, event: string) =>
    queueMicrotask(() => video.dispatchEvent(new Event(event)))
  const media = HTMLMediaElement.prototype
  vi.spyOn(media, 'duration', 'get').mockReturnValue(5)
  vi.spyOn(media, 'src', 'set').mockImplementation(function (this: HTMLMediaElement) {
    tell(Object.assign(this, { videoWidth: 540, videoHeight: 960 }), 'loadedmetadata')
  })
  vi.spyOn(media, 'currentTime', 'set').mockImplementation(function (this: HTMLMediaElement, seconds) {
    time = seconds
    tell(this, 'seeked')
  })
  const canvas = HTMLCanvasElement.prototype
  vi.spyOn(canvas, 'getContext').mockReturnValue({ drawImage: () => {} } as never)
  vi.spyOn(canvas, 'toBlob').mockImplementation((take) => take(new Blob([`at ${time.toFixed(3)}`])))
  const box = { left: 20, top: 100, width: 180, height: 320 }
  vi.spyOn(HTMLElement.prototype, 'getBoundingClientRect').mockReturnValue(box as DOMRect)
}

beforeEach(async () => {
  beSignedIn()
  await openPage('pages/common/questons/index')
  layOutCanvas()
  showVideos()
})

function place(): MatrixTaskShot {
  const item = reactive<MatrixTaskShot>({ id: 7, shotVideoUrl })
  mountIn(ReplaceElement, {
    item,
    index: 2,
    onSetReplaceElementConfigList: ({ arr, index, id }) => {
      expect([index, id]).toEqual([2, 7])
      item.replaceElementConfigList = arr
    },
    onSetReplaceImg: ({ imgUrl }) => (item.replaceImg = imgUrl),
  })
  return item
}

/** Opens the frames, of which the first is drawn then. */
async function openFrames() {
  await tap('点击画面选择')
  await see('再次点击取消选择')
}

async function mark(clientX: number, clientY: number) {
  const target = document.querySelector('canvas')!.parentElement!
  await userEvent.pointer({ keys: '[MouseLeft]', target, coords: { clientX, clientY } })
}

/** What the member confirms beneath the question, or the question itself. */
const confirm = () => userEvent.click(page().getAllByRole('button', { name: '确定' }).at(-1)!)

it('takes the elements that the member marks in frames, and the picture that replaces them', async () => {
  const item = place()
  await openFrames()
  for (const at of [110, 150, 190]) await mark(at, 260)
  await tap('2')
  await userEvent.click(page().getByLabelText('下一帧'))
  await see('0.04s / 5.00s')
  await waitFor(() => expect(page().queryByText('1')).toBeNull())
  await mark(20, 420)
  await confirm()
  await userEvent.click(await waitFor(() => page().getByRole('checkbox')))
  await confirm()

  await see('(仅限1张图片)')
  const surface = { canvasWidth: 360, canvasHeight: 640 }
  const points = [
    { x: 180, y: 320 },
    { x: 340, y: 320 },
  ]
  expect(item.replaceElementConfigList).toMatchObject([
    { ...surface, extractFrame: 0, markers: points },
    { ...surface, extractFrame: 1, markers: [{ x: 0, y: 640 }] },
  ])
  const pictures = item.replaceElementConfigList!.map(async ({ coverPic }) => (await fetch(coverPic)).text())
  expect(await Promise.all(pictures)).toEqual(['at 0.021', 'at 0.063'])

  await userEvent.click(page().getByLabelText('上传替换元素'))
  await tap('本地素材')
  await tap('从相册选取')
  await pickFile('mug', 'mug.png')
  await waitFor(() => expect(item.replaceImg).toMatch(/\.png$/))
})

it('asks nothing of members who want to hear no more of what becomes of marked elements', async () => {
  setStorageValue(STORAGE.videoFrameAgreement, '1')
  const item = place()
  await openFrames()
  await mark(110, 260)
  await confirm()
  await waitFor(() => expect(item.replaceElementConfigList).toHaveLength(1))
})

it('says that a video cannot be read, and keeps what is marked while its pictures cannot be stored', async () => {
  const item = place()
  server.failNext('/media/clips/candle.mp4', { status: 403 })
  await tap('点击画面选择')
  await see('无法读取视频画面')
  expect(page().queryByText('确定')).toBeNull()
  await tap('重试')
  await see('再次点击取消选择')
  await mark(110, 260)
  server.failNext(API.common.cosSignUpload, { code: 500 })
  await confirm()
  await see('温馨提示')
  // In another tab the member was asked before.
  setStorageValue(STORAGE.videoFrameAgreement, '1')
  await confirm()
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(getStorageValue(STORAGE.videoFrameAgreement)).toBe('')
  await see('1')
  expect(item.replaceElementConfigList).toBeUndefined()
})
