import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { back, open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { useMatrixTask } from '../../parts/learning/task'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { take } from '@tests/component'
import { holdNext, learningTask, loseAnswer, server, setOffline } from '@tests/server'

const REVIEW = 'pages/video/learningMatrix/lists/index'
const DETAIL = 'pages/video/learningMatrix/detail/index'
const READY = 680
const submitPath = API.video.learningMatrix.other.submit(READY)

beforeEach(beSignedIn)

it('shows the voices, the charges for the length and the accounts, and nothing else that is charged', async () => {
  const line = (id: number, chargeType: unknown) => ({ id, chargeType, priceDesc: `line ${id}` })
  const account = (id: number, nickName: string, isMaster = '1') => ({
    id,
    nickName,
    isMaster,
    siteName: `site of ${id}`,
    lastLanguageName: 'French',
  })
  server.failNext(API.common.calcPrice, {
    data: {
      timbreName: '',
      chooseTimbreName: 'Ava,Noah',
      orderDetails: [line(1, 16), line(2, '26'), line(3, 4)],
      accountVoList: [
        { platform: 'youtube', dictLabel: 'YouTube', mixCutAccountList: [account(1, 'Cosy TV')] },
        { platform: 'tiktok', dictLabel: 'TikTok', mixCutAccountList: [account(2, 'cosy.deals', '0')] },
      ],
    },
  })
  await openPage(REVIEW, { cutId: READY })
  await see('Ava')
  for (const text of ['Noah', 'line 1', 'line 2', 'Cosy TV', 'site of 1', 'French']) page().getByText(text)
  expect(page().queryByText('line 3')).toBeNull()
  await tap('TikTok')
  await see('cosy.deals')
  expect(page().queryByText('site of 2')).toBeNull()
  expect(page().queryAllByRole('checkbox')).toEqual([])
})

it('submits the task once, also when the answer is lost, and follows its making', async () => {
  const submits = bodiesAt(submitPath)
  await openPage(REVIEW, { cutId: READY })
  await see('参与账号')
  server.failNext(submitPath, { code: 500 })
  await tap('确认')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([REVIEW])
  loseAnswer(submitPath)
  await tap('确认')
  await waitFor(() => expect(routes()).toEqual([REVIEW, DETAIL]))
  expect(submits).toHaveLength(2)
})

it('leads to the making of a task that was submitted elsewhere, and orders it once', async () => {
  await openPage(REVIEW, { cutId: READY })
  await see('参与账号')
  await SERVICE.POSTREQUEST(submitPath, {})
  const submits = bodiesAt(submitPath)
  await tap('确认')
  await waitFor(() => expect(routes()).toEqual([REVIEW, DETAIL]))
  expect(submits).toEqual([])
})

it('submits the task as the member has left it, though an earlier page could not save that', async () => {
  await openPage('pages/common/questons/index', { cutId: READY })
  const task = take(useMatrixTask)
  await task.load()
  task.data!.replaceDesc = 'A blue vase'
  server.failNext(API.video.learningMatrix.setCamera.update, { code: 500 })
  expect(await task.store()).toBe(false)
  const submits = bodiesAt(submitPath)
  open(REVIEW, { cutId: READY })
  await see('参与账号')
  setOffline(true)
  await tap('确认')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  setOffline(false)
  await tap('确认')
  await waitFor(() => expect(routes().at(-1)).toBe(DETAIL))
  expect([submits.length, learningTask(READY).record.replaceDesc]).toEqual([1, 'A blue vase'])
})

it('shows where a change can be made that the server refuses, and waits for a slow save of it', async () => {
  const { update } = API.video.learningMatrix.setCamera
  const { record } = learningTask(READY)
  await openPage('pages/common/questons/index', { cutId: READY })
  const task = take(useMatrixTask)
  await task.load()
  task.data!.replaceDesc = 'A blue vase'
  for (let time = 0; time < 2; time++) server.failNext(update, { code: 500 })
  open(REVIEW, { cutId: READY })
  await see('参与账号')
  await tap('确认')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/learningMatrix/chooseImage/index'))
  await waitFor(() => expect(server.world.faults).toEqual([]))

  const submits = bodiesAt(submitPath)
  const save = holdNext(update, 'request')
  back()
  // Where the page that was left has begun that save, this one takes no taps yet.
  page().getByText('确认').click()
  await new Promise((resolve) => setTimeout(resolve, 100))
  expect([submits, record.replaceDesc]).toEqual([[], undefined])
  save()
  await waitFor(() => expect(routes().at(-1)).toBe(DETAIL))
  expect([submits.length, record.replaceDesc]).toEqual([1, 'A blue vase'])
})

it('leads back to the creations, whichever page has opened it', async () => {
  await openPage(REVIEW, { cutId: READY })
  await see('参与账号')
  userBack()
  await waitFor(() => expect(routes()).toEqual(['pages/video/index']))
})
