import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { open } from '@/platform/pages'
import { beSignedIn, bodiesAt, openPage, routes, see, toastText, waitFor } from '@tests/app'
import { learningTask, server } from '@tests/server'

const HELP = 'pages/common/questons/index'
const MUSIC = 'pages/video/learningMatrix/chooseImage/music'

/** The button beside a track, which chooses it. */
const choiceOf = async (name: string) => (await see(name)).closest('button')!.nextElementSibling!

beforeEach(beSignedIn)

it('gives a task a track, or the same again, and leads back once the server has it', async () => {
  const { record } = learningTask(681)
  const saves = bodiesAt(API.video.learningMatrix.other.updatePublish)
  await openPage(HELP)
  open(MUSIC, { id: 681 })
  server.failNext(API.video.learningMatrix.other.updatePublish, { code: 500 })
  await userEvent.click(await choiceOf('城市漫步'))
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([HELP, MUSIC])
  for (const label of ['使用', '已使用']) {
    const choice = await choiceOf('城市漫步')
    expect(choice.textContent).toBe(label)
    await userEvent.click(choice)
    await waitFor(() => expect(routes()).toEqual([HELP]))
    expect(record.bgMusicId).toBe(802)
    expect(saves.at(-1)).toEqual({ id: 681, step: 5, bgMusicId: 802 })
    open(MUSIC, { id: 681 })
    await see('已使用')
  }
})

it('shows nothing to choose without a task', async () => {
  await openPage(MUSIC)
  await see('没有数据哦～')
})
