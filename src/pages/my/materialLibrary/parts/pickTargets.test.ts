import { beforeEach, expect, it } from 'vitest'
import { setRddrawingVideoImg } from '@/common/js/events'
import { API } from '@/config/api'
import type { MemberMaterial } from '@/types/material'
import { VideoStatus } from '@/types/video'
import { beSignedIn, forgetToast, openPage, toastText } from '@tests/app'
import { take } from '@tests/component'
import { demo, loseAnswer, server, signFiles } from '@tests/server'
import { pickTargets } from './pickTargets'

const a: MemberMaterial = { id: 1, url: 'a.mp4', coverPic: 'a.png', title: 'A', realTime: '00:05' }
const b: MemberMaterial = { id: 2, url: 'b.png' }

const video = () => demo().videos[0]!
const pickFor = (pageUrl: string, query = {}) =>
  take(() => pickTargets[pageUrl]!({ id: String(video().id), ...query }))

beforeEach(async () => {
  beSignedIn()
  await openPage('pages/common/questons/index')
  forgetToast()
})

const scene = { sceneIndex: 1, videoUrl: 'old.mp4' }
const added = { sceneType: 1, transitionCommand: '转场名称', transitionId: -1 }

// prettier-ignore
it.each([
  ['tuShengVideo', { updataType: '1' }, [b], { referencePicList: ['x', 'y'] }, { referencePicList: ['y', 'b.png'] }],
  ['tuShengVideo', { updataType: '1' }, [b], {}, { referencePicList: ['b.png'] }],
  ['tuShengVideo', { updataType: '2' }, [b], { lastImg: 'x' }, { firstImg: 'b.png', lastImg: 'x' }],
  ['tuShengVideo', { updataType: '3' }, [b], { firstImg: 'x' }, { firstImg: 'x', lastImg: 'b.png' }],
  ['AiDriven', { updataType: '1' }, [a], {}, { baseVideoUrl: 'a.mp4', coverPic: 'a.png' }],
  ['AiDriven', { updataType: '1' }, [b], {}, { baseVideoUrl: 'b.png', coverPic: 'b.png' }],
  ['AiDriven', { updataType: '2' }, [a], {}, { actionSource: 'a.mp4', actionSourcePic: 'a.png', startDriverAction: 1 }],
  ['generationText', {}, [a], { realTextContent: 'x', translateTextContent: 'y' }, { useCustomerAudio: 'a.mp4', realTextContent: '', translateTextContent: '' }],
  ['videoStitching', { currSceneIndex: '0' }, [a], { sceneList: [scene] }, { sceneList: [{ sceneIndex: 1, videoUrl: 'a.mp4', coverPic: 'a.png' }] }],
  ['videoStitching', { currSceneIndex: '0' }, [b], { sceneList: [{ ...scene, coverPic: 'x' }] }, { sceneList: [{ videoUrl: 'b.png', coverPic: '' }] }],
  ['videoStitching', { currSceneIndex: '-1' }, [a], { sceneList: [scene, scene] }, { sceneList: [scene, scene, { sceneIndex: 3, ...added, videoUrl: 'a.mp4', coverPic: 'a.png' }] }],
  ['videoElementReplacement', { updataType: '1' }, [a], {}, { baseVideoUrl: 'a.mp4', coverPic: 'a.png' }],
  ['videoElementReplacement', { updataType: '1' }, [{ id: 3, url: 'c.mp4' }], { coverPic: 'x' }, { baseVideoUrl: 'c.mp4', coverPic: '' }],
  ['videoElementReplacement', { updataType: '2' }, [b], { baseVideoUrl: 'x' }, { baseVideoUrl: 'x', replaceSource: 'b.png' }],
])('writes for %s with %j', async (pageUrl, query, picks, stored, written) => {
  video().record = { step: 3, ...stored }
  expect(await pickFor(pageUrl, query)(picks)).toBe(true)
  expect(video().record).toMatchObject({ step: 3, shortVideoId: video().id, ...written })
})

it('adds videos to the shots of matrix tasks, once though the answer was lost', async () => {
  signFiles()
  const url = 'https://media.test/a.mp4'
  const mix = demo().mixCutTasks[0]!
  mix.shots = [{ id: 5, mixCutShotStuffList: [{ url: 'x' }] }]
  loseAnswer(API.video.matrix.addShotVideo(mix.id, 5))
  expect(await pickFor('setCamera', { cutId: String(mix.id), shotId: '5' })([{ ...a, url }])).toBe(true)
  const stuff = { url, videoTime: '00:05', coverPic: 'a.png', fileName: 'A' }
  expect(mix.shots[0]?.mixCutShotStuffList).toEqual([{ url: 'x' }, stuff])

  const { id, record } = demo().learningTasks[0]!
  record.matrixTaskShotList = [
    { id: 1 },
    { id: 2, matrixTaskShotMaterialList: [{ userUploadVideoUrl: 'x' }] },
  ]
  const write = pickFor('learningMatrixSetCamera', { id: String(id), curIndex: '1' })
  loseAnswer(API.video.learningMatrix.setCamera.update)
  expect(await write([a])).toBe(false)
  expect(await write([a])).toBe(true)
  expect(record.matrixTaskShotList?.[1]?.matrixTaskShotMaterialList).toEqual([
    { userUploadVideoUrl: 'x' },
    {
      userUploadVideoUrl: 'a.mp4',
      coverPic: 'a.png',
      userUploadVideoFormatTime: '00:05',
      userUploadVideoNumberTime: 5,
      userUploadVideoRealTime: 5,
    },
  ])
})

it('writes nothing into a video that AI has begun to work on', async () => {
  video().record = { status: VideoStatus.generating }
  expect(await pickFor('AiDriven', { updataType: '1' })([a])).toBe(true)
  expect(video().record.baseVideoUrl).toBeUndefined()
})

it('replaces a pick whose answer was lost by the next one', async () => {
  video().record = { referencePicList: ['x'] }
  const write = pickFor('tuShengVideo', { updataType: '1' })
  loseAnswer(API.video.aigc.updateConfig)
  expect(await write([a])).toBe(false)
  expect(video().record.referencePicList).toEqual(['x', 'a.mp4'])
  expect(await write([b])).toBe(true)
  expect(video().record.referencePicList).toEqual(['x', 'b.png'])
})

it('hands a picture to the redraw beneath, also where a reload has still to draw that', async () => {
  const heard: object[] = []
  const listen = () => setRddrawingVideoImg.listen((pick) => heard.push(pick))
  const stop = listen()
  expect(await pickFor('setRddrawingVideo', { id: '7', _curImgType: 'model' })([b])).toBe(true)
  stop()
  await pickFor('setRddrawingVideo', { id: '7', _curImgType: 'product' })([a])
  expect(heard).toEqual([{ id: '7', imgUrl: 'b.png', curImgType: 'model' }])
  listen()()
  expect(heard.slice(1)).toEqual([{ id: '7', imgUrl: 'a.mp4', curImgType: 'product' }])
})

it('writes into the record as it is now, and stays while that does not come or cannot be saved', async () => {
  const write = pickFor('generationText')
  Object.assign(video().record, { status: VideoStatus.generated, taskId: 'made elsewhere' })
  for (const path of [API.video.aigc.detail(video().id), API.video.aigc.updateDraft]) {
    server.failNext(path, { code: 500 })
    expect(await write([a])).toBe(false)
  }
  expect(server.world.faults).toEqual([])
  expect(video().record.useCustomerAudio).toBeUndefined()
  expect(await write([a])).toBe(true)
  expect(video().record).toMatchObject({
    useCustomerAudio: 'a.mp4',
    status: VideoStatus.generated,
    taskId: 'made elsewhere',
  })
})

it.each([
  ['AiDriven', true, ''],
  ['tuShengVideo', true, ''],
  ['learningMatrixSetCamera', true, ''],
  ['setCamera', false, '请选择视频素材'],
  ['setRddrawingVideo', false, ''],
])('writes nothing for %s without a pick, and is left: %s', async (pageUrl, isLeft, message) => {
  expect(await pickFor(pageUrl)([])).toBe(isLeft)
  expect(toastText()).toBe(message)
  expect(video().record.shortVideoId).toBeUndefined()
})
