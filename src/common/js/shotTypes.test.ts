import { expect, it } from 'vitest'
import { ShotType, SourceVideoType, type MatrixTaskShot } from '@/types/learningMatrix'
import { sentTask } from './shotTypes'

const { element, footage } = ShotType
const own = { matrixTaskShotMaterialList: [{ userUploadVideoUrl: 'own.mp4' }] }
const redrawn = { waitConfirmPicList: [{ replacePic: 'new.png' }] }

it.each<[what: string, shot: Partial<MatrixTaskShot>, sent: ShotType, ofText?: boolean]>([
  ['is as in the source', { shotType: element }, footage],
  ['has elements', { isUpdate: 1, replaceImg: 'new.png', shotType: element }, element],
  [
    'has elements, but own videos were chosen',
    { isUpdate: 1, replaceImg: 'a', shotType: footage, ...own },
    footage,
  ],
  ['has elements of a text', { isUpdate: 1, replaceImg: 'new.png', shotType: element }, footage, true],
  ['was drawn anew', { shotType: element, ...redrawn }, element],
  ['was drawn anew, and got own videos', { shotType: element, ...redrawn, ...own }, footage],
])('tells the server what becomes of a shot that %s', (_, shot, sent, ofText) => {
  const sourceVideoType = ofText ? SourceVideoType.text : SourceVideoType.file
  const task = sentTask({ id: 1, sourceVideoType, matrixTaskShotList: [{ id: 2, ...shot }] })
  expect(task.matrixTaskShotList![0]!.shotType).toBe(sent)
})

it.each([
  [[], 0],
  [[2.1, '4.2'], 6.3],
  [[undefined, 5, ''], 5],
])('tells the server how long the videos of a shot last together: %j', (times, seconds) => {
  const videos = times.map((userUploadVideoNumberTime) => ({ userUploadVideoNumberTime }))
  const task = sentTask({ id: 1, matrixTaskShotList: [{ id: 2, matrixTaskShotMaterialList: videos }] })
  expect(task.matrixTaskShotList![0]!.alreadyMinUploadTotalTime).toBe(seconds)
})
