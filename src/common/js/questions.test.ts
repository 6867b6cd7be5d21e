import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, describe, expect, it } from 'vitest'
import { API } from '@/config/api'
import { setVerifyStatus } from '@/config/session'
import { useNavigation } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { FaceResult } from '@/types/verify'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { take } from '@tests/component'
import { setEndInView } from '@tests/intersection'
import { demo, holdNext, loseAnswer } from '@tests/server'
import { useAuthentication, useFaceAuth, useReturn } from './questions'

const HERE = 'pages/common/questons/index'

beforeEach(() => {
  beSignedIn()
  return openPage(HERE)
})

it.each([
  ['去认证', [HERE, 'pages/common/auth/index']],
  ['取消', ['pages/home/index']],
])('a page for verified members is left after "%s" for %j', async (button, pages) => {
  const isVerified = take(useAuthentication)
  const { openTab } = take(useNavigation)
  const answered = isVerified()
  await tap(button)
  expect(await answered).toBe(false)
  openTab('pages/home/index')
  expect(routes()).toEqual(pages)
})

it('a member with a verified name is asked nothing, also where this phone has not heard of it', async () => {
  const isVerified = take(useAuthentication)
  demo().face = { id: 'another phone', result: FaceResult.passed }
  expect(await isVerified()).toBe(true)
  demo().face = undefined
  expect(await isVerified()).toBe(true)
})

it('a member whose verification nobody can tell soon is asked for it', async () => {
  const answer = holdNext(API.common.face.query)
  const answered = take(useAuthentication)()
  await tap('取消')
  answer()
  expect(await answered).toBe(false)
})

it('a member without portrait authorization is led to the page that records it', async () => {
  const answered = take(useFaceAuth)()
  await tap('去授权')
  await answered
  expect(routes()).toEqual([HERE, 'pages/common/face/index'])
})

it.each([
  ['保存', 'save'],
  ['直接退出', 'drop'],
  ['', undefined],
])('a draft is left by the button "%s" as %s', async (button, answer) => {
  const answered = take(useReturn)()
  await see('是否保存草稿？直接退出不会保存已编辑内容。')
  if (button) await tap(button)
  else userBack()
  expect(await answered).toBe(answer)
})

describe('what was deleted is gone', () => {
  beforeEach(() => {
    setVerifyStatus(0)
    setEndInView(true)
  })
  afterEach(() => setEndInView(false))

  const menus = () => page().queryAllByLabelText('更多')

  async function deleteFirst() {
    await userEvent.click(await waitFor(() => menus()[0]!))
    await userEvent.click(await waitFor(() => page().getByRole('menuitem', { name: /^删除/ })))
    await tap('确定删除')
  }

  it.each([
    ['a publication', 'pages/send/list/index', {}, () => (demo().releases = [])],
    ['a publication of the home page', 'pages/home/index', {}, () => (demo().releases = [])],
    ['a video', 'pages/video/index', {}, () => (demo().videos = [])],
    [
      'a matrix task',
      'pages/video/index',
      { type: 2 },
      () => Object.assign(demo(), { mixCutTasks: [], learningTasks: [] }),
    ],
    ['a picture', 'pages/video/index', { type: 3 }, () => (demo().pictures = [])],
    [
      'a video of a matrix',
      'pages/video/matrixList/index',
      { cutId: 701 },
      () => (demo().mixCutTasks.find(({ id }) => id === 701)!.videos = []),
    ],
    ['a live session', 'pages/control/v2/session', {}, () => (demo().liveSessions = [])],
  ] as const)('%s that another phone has deleted', async (_, route, query, deleteThere) => {
    await openPage(route, query)
    await waitFor(() => expect(menus()).not.toEqual([]))
    deleteThere()
    await deleteFirst()
    await waitFor(() => expect(menus()).toEqual([]))
    expect(toastText()).toMatch(/不存在|没有/)
  })

  it('a picture whose deletion was not answered', async () => {
    const [first, ...others] = demo().pictures
    await openPage('pages/video/index', { type: 3 })
    await waitFor(() => expect(menus()).toHaveLength(others.length + 1))
    loseAnswer(API.video.aigc.deleteImage(first!.id))
    await deleteFirst()
    await waitFor(() => expect(menus()).toHaveLength(others.length))
    expect(toastText()).toBe('网络不佳，请重试！')
  })
})
