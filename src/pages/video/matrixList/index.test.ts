import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { openPage, page, pathsAsked, routes, see, signInAs, tap, toastText, waitFor } from '@tests/app'
import { loseAnswer, server } from '@tests/server'
import { findMember } from '@dev-server/world'

const LIST = 'pages/video/matrixList/index'
const TUMBLER = 701
const BUNNY = 695

const taskOf = (id: number) => findMember(server.world, 'emma')!.mixCutTasks.find((task) => task.id === id)!

beforeEach(() => signInAs('emma'))

it('shows how far each video is, from its making to its commission', async () => {
  await openPage(LIST, { cutId: TUMBLER })
  for (const text of ['未发布', '生成失败', /^生成中/]) await see(text)
  await openPage(LIST, { cutId: BUNNY })
  expect((await page().findAllByText('已发布')).length).toBe(3)
  await userEvent.click(page().getAllByText('已获佣金:')[0]!)
  expect(routes()).toEqual([LIST, 'pages/send/effect/index'])
})

it.each([
  ['when the answer is lost', 1],
  ['from a list that is older than its publication', 0],
])('publishes a video once, also %s', async (_, times) => {
  await openPage(LIST, { cutId: TUMBLER })
  await see('未发布')
  const [video] = taskOf(TUMBLER).videos
  const path = API.video.matrix.matrixListPub(video!.publicationId)
  if (times) loseAnswer(path)
  else await SERVICE.GETREQUEST(path)
  const asked = pathsAsked()
  await tap('发布')
  await tap('确认')
  await waitFor(() => expect(page().queryByText('未发布')).toBeNull())
  expect(video!.publication).toBeDefined()
  expect(asked.filter((one) => one === path)).toHaveLength(times)
})

it('tells why a video cannot be seen or saved yet, and deletes it after a question', async () => {
  await openPage(LIST, { cutId: TUMBLER })
  const status = await see('生成失败')
  await userEvent.click(status)
  expect(toastText()).toBe('视频正在生成中，请稍等。')
  status.dispatchEvent(new TouchEvent('touchstart', { bubbles: true }))
  await waitFor(() => expect(toastText()).toBe('视频生成失败'))
  const count = taskOf(TUMBLER).videos.length
  await userEvent.click(page().getAllByRole('button', { name: '更多' })[0]!)
  await tap('删除')
  await tap('确定删除')
  await waitFor(() => expect(taskOf(TUMBLER).videos.length).toBe(count - 1))
})
