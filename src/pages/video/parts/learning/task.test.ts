import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { forgetChanges } from '@/config/service/changes'
import { beSignedIn, bodiesAt, openPage, toastText, waitFor } from '@tests/app'
import { take } from '@tests/component'
import { holdNext, learningTask, loseAnswer, server } from '@tests/server'
import { MatrixTaskStatus } from '@/types/matrix'
import { useStoring } from '../drafts'
import { useMatrixTask } from './task'

const { other, setCamera } = API.video.learningMatrix
const ANY_PAGE = 'pages/common/questons/index'
/** Its pictures have been redrawn. */
const REDRAWN = 684

beforeEach(beSignedIn)

async function openTask() {
  await openPage(ANY_PAGE, { cutId: REDRAWN })
  const task = take(() => {
    const taken = useMatrixTask()
    useStoring(taken, taken.store)
    return taken
  })
  return { task, isLoaded: task.load() }
}

const record = () => learningTask(REDRAWN).record

it('sends nothing before the task has come, then one save after the other, and "next" has all that was changed', async () => {
  const release = holdNext(other.detail(REDRAWN))
  const { task, isLoaded } = await openTask()
  expect([await task.saveAll({ step: 4 }), await task.saveStep({ step: 5 })]).toEqual([false, false])
  release()
  await isLoaded

  const answer = holdNext(setCamera.update)
  task.data!.replaceDesc = '换'
  const storing = task.store()
  await waitFor(() => expect(record().replaceDesc).toBe('换'))
  const isNext = task.saveAll({ step: 4, checkUploadTime: true })
  task.data!.replaceDesc = '换一个瓶子'
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(record().step).toBe(3)
  answer()
  expect([await storing, await isNext]).toEqual([true, true])
  expect(record()).toMatchObject({ step: 4, checkUploadTime: true, replaceDesc: '换一个瓶子' })
  expect(task.isChanged()).toBe(false)
})

it('takes back nothing of what was changed on another phone, also in the same shots', async () => {
  const { task, isLoaded } = await openTask()
  await isLoaded
  const [shot, next] = record().matrixTaskShotList!
  record().useMusic = 3
  shot!.useSourceAudio = 1
  next!.replaceImg = 'bottle.png'
  Object.assign(task.data!.matrixTaskShotList![0]!, { startAiPeople: 1 })
  server.failNext(other.detail(REDRAWN), { code: 500 })
  expect(await task.store()).toBe(false)
  expect(await task.store()).toBe(true)
  for (const { useMusic, matrixTaskShotList: shots = [] } of [record(), task.data!]) {
    expect([useMusic, shots[0], shots[1]]).toMatchObject([
      3,
      { useSourceAudio: 1, startAiPeople: 1 },
      { replaceImg: 'bottle.png' },
    ])
  }
})

it('says why a step is not saved, and keeps what the server did not take when its page is left', async () => {
  const { task, isLoaded } = await openTask()
  await isLoaded
  server.failNext(other.updatePublish, { code: 6020 })
  expect(await task.saveStep({ step: 5, timbreIds: 501 })).toBe(false)
  expect(toastText()).toMatch(/繁忙/)

  task.data!.replaceDesc = '留着'
  server.failNext(setCamera.update, { code: 500 })
  const again = await openTask()
  await again.isLoaded
  expect(record().replaceDesc).toBeUndefined()
  expect(again.task.data!.replaceDesc).toBe('留着')
  expect(await again.task.isStored()).toBe(true)
  expect(record().replaceDesc).toBe('留着')
})

it('saves nothing in a task that was submitted meanwhile', async () => {
  const { task, isLoaded } = await openTask()
  await isLoaded
  record().status = MatrixTaskStatus.unpaid
  await task.load()
  task.data!.replaceDesc = '换'
  expect([await task.isStored(), record().replaceDesc]).toEqual([true, undefined])
})

it('brings no old picture back while a new one is drawn, even if it is never told of it', async () => {
  const { task, isLoaded } = await openTask()
  await isLoaded
  const [shot] = task.data!.matrixTaskShotList!
  const picture = () => record().matrixTaskShotList![0]!.waitConfirmPicList![0]!.replacePic
  const old = picture()
  const drawn = holdNext(setCamera.resubmitShot)
  const request = { id: shot!.id, matrixTaskId: REDRAWN, reGeneratorIndex: 0, resubmitPrompt: '' }
  const drawing = task.redraw(request)
  await waitFor(() => expect(picture()).not.toBe(old))
  const redrawn = picture()
  shot!.startAiPeople = 1
  const storing = task.store()
  server.failNext(other.detail(REDRAWN), { code: 500 })
  drawn()
  expect([await drawing, await storing]).toEqual([true, true])
  expect(record().matrixTaskShotList![0]).toMatchObject({
    startAiPeople: 1,
    waitConfirmPicList: [{ replacePic: redrawn }],
  })
})

it('brings no old picture back either where the page was loaded anew before the new one came', async () => {
  const before = await openTask()
  await before.isLoaded
  const draw = holdNext(setCamera.resubmitShot, 'request')
  const requests = bodiesAt(setCamera.resubmitShot)
  const { id } = before.task.data!.matrixTaskShotList![0]!
  const drawing = before.task.redraw({ id, matrixTaskId: REDRAWN, reGeneratorIndex: 0, resubmitPrompt: '' })
  await waitFor(() => expect(requests).toHaveLength(1))
  forgetChanges()
  const { task, isLoaded } = await openTask()
  await isLoaded
  draw()
  await drawing
  const [shot] = record().matrixTaskShotList!
  const redrawn = shot!.waitConfirmPicList![0]!.replacePic
  task.data!.matrixTaskShotList![0]!.startAiPeople = 1
  expect(await task.store()).toBe(true)
  expect(record().matrixTaskShotList![0]).toMatchObject({
    startAiPeople: 1,
    waitConfirmPicList: [{ replacePic: redrawn }],
  })
})

it('has a picture drawn anew once where the answer is lost, and again when the member asks again', async () => {
  const { task, isLoaded } = await openTask()
  await isLoaded
  const requests = bodiesAt(setCamera.resubmitShot)
  const shown = () => task.data!.matrixTaskShotList![0]!.waitConfirmPicList![0]!.replacePic
  const request = {
    id: task.data!.matrixTaskShotList![0]!.id,
    matrixTaskId: REDRAWN,
    reGeneratorIndex: 0,
    resubmitPrompt: '',
  }
  const seen = [shown()]
  loseAnswer(setCamera.resubmitShot)
  for (let times = 1; times <= 2; times++) {
    expect(await task.redraw(request)).toBe(true)
    expect(shown()).toBe(record().matrixTaskShotList![0]!.waitConfirmPicList![0]!.replacePic)
    seen.push(shown())
    expect([new Set(seen).size, requests.length]).toEqual([times + 1, times])
  }
})
