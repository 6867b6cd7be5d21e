import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { bodiesAt, fill, openPage, page, routes, see, signInAs, tap, toastText, waitFor } from '@tests/app'
import { server } from '@tests/server'
import { findMember } from '@dev-server/world'

const PAGE = 'pages/video/matrix/setVideoDesc/index'
const HERE = 'pages/common/questons/index'
const SAVE = '/mix/cut/update/account/694'
const DESC = '请输入视频介绍'
const LONG = 'A lamp for the night'

const task = () => findMember(server.world, 'emma')!.mixCutTasks.find(({ id }) => id === 694)!
const shown = () => page().getByPlaceholderText<HTMLTextAreaElement>(DESC).value

async function openTask() {
  await openPage(HERE)
  open(PAGE, { cutId: 694 })
  await waitFor(shown)
}

beforeEach(() => signInAs('emma'))

it('saves what every account needs, and asks before it is lost', async () => {
  const bodies = bodiesAt(SAVE)
  await openTask()
  await tap('译文')
  expect(toastText()).toBe(DESC)
  await fill(DESC, LONG)
  await tap('完成')
  expect(toastText()).toBe('请输入您的文案')
  await tap('下一个')
  await fill(DESC, '11 letters.')
  await tap('完成')
  expect(toastText()).toBe('请至少输入12个字符')
  await tap('下一个')
  expect(toastText()).toBe('已经是最后一个了')
  await fill(DESC, '12 letters..')
  userBack()
  await tap('保存')
  await waitFor(() => expect(routes()).toEqual([HERE]))
  const [tiktok, instagram] = task().accounts
  expect(bodies).toEqual([
    {
      mixCutAccountList: [
        { id: tiktok!.id, videoDesc: LONG, prompt: '', mixCutId: 694 },
        { id: instagram!.id, videoDesc: '12 letters..', prompt: '', mixCutId: 694 },
      ],
    },
  ])
})

it('has AI write for the account that asked, and takes topics to the one that is shown', async () => {
  task().accounts.forEach((account) => (account.videoDesc = 'As it was before'))
  await openTask()
  await tap('AI创作')
  await fill('请输入您的创作意图,可以是仿写,也可以是一句话提示扩写,系统自动分析并生成.', LONG)
  await tap('立即生成')
  await see('停止生成')
  expect(shown()).toBe('As it was before')
  await waitFor(() => expect(shown()).toMatch(/^A lamp/))
  await tap('instagram')
  expect(shown()).toBe('As it was before')
  await tap('AI创作')
  expect(toastText()).toBe('文案生成中')
  await see('完成')
  expect(shown()).toBe('As it was before')
  await tap('译文')
  await waitFor(() => expect(shown()).toBe('[French] As it was before'))

  await userEvent.click(page().getAllByText('热门话题')[0]!)
  await tap('giftideas')
  await tap('完成')
  await waitFor(() => expect(shown()).toBe('As it was before#giftideas'))
  await tap('上一个')
  expect(shown()).toMatch(/^A lamp.*take it home!$/s)
  await tap('完成')
  await waitFor(() => expect(routes()).toEqual([HERE]))
  expect(task().accounts).toMatchObject([
    { videoDesc: expect.stringMatching(/^A lamp/) as string, prompt: LONG },
    { videoDesc: 'As it was before#giftideas' },
  ])
})

it('takes topics to the account that they were asked for, in whatever order the server lists them', async () => {
  task().accounts.forEach((account) => (account.videoDesc = 'As it was before'))
  const [first] = task().accounts
  await openTask()
  await userEvent.click(page().getAllByText('热门话题')[0]!)
  await tap('giftideas')
  task().accounts.reverse()
  await tap('完成')
  await waitFor(() => expect(shown()).toBe('As it was before#giftideas'))
  await tap('完成')
  await waitFor(() => expect(first!.videoDesc).toBe('As it was before#giftideas'))
})

it('sends a member whose task has no accounts to make another', async () => {
  task().accounts = []
  await openPage(HERE)
  open(PAGE, { cutId: 694 })
  await tap('去制作')
  await waitFor(() => expect(routes()).toEqual([HERE, 'pages/video/index']))
})
