import userEvent from '@testing-library/user-event'
import { afterEach, beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { setVerifyStatus } from '@/config/session'
import { beSignedIn, openPage, page, tap, toastText, waitFor } from '@tests/app'
import { setEndInView } from '@tests/intersection'
import { demo, loseAnswer } from '@tests/server'

beforeEach(() => {
  beSignedIn()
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
] as const)('shows no more of %s that another phone has deleted', async (_, route, query, deleteThere) => {
  await openPage(route, query)
  await waitFor(() => expect(menus()).not.toEqual([]))
  deleteThere()
  await deleteFirst()
  await waitFor(() => expect(menus()).toEqual([]))
  expect(toastText()).toMatch(/不存在|没有/)
})

it('shows no more of a picture whose deletion was not answered', async () => {
  const [first, ...others] = demo().pictures
  await openPage('pages/video/index', { type: 3 })
  await waitFor(() => expect(menus()).toHaveLength(others.length + 1))
  loseAnswer(API.video.aigc.deleteImage(first!.id))
  await deleteFirst()
  await waitFor(() => expect(menus()).toHaveLength(others.length))
  expect(toastText()).toBe('网络不佳，请重试！')
})
