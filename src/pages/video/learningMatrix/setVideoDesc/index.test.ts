import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { allAnswered } from '@/config/service/changes'
import { back, open } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { bodiesAt, fill, openPage, page, routes, see, signInAs, tap, toastText, waitFor } from '@tests/app'
import { take } from '@tests/component'
import { holdNext, learningTask, server } from '@tests/server'
import { findMember } from '@dev-server/world'
import { useMatrixTask } from '../../parts/learning/task'

const HERE = 'pages/common/questons/index'
const CANDLES = 696
const SAVE = `/matrix/task/update/account/${CANDLES}`
const REWRITE = '/matrix/task/regenerator/video/desc'
const DESC = '请输入视频介绍'
const TITLE = '请输入视频标题'

const task = () => learningTask(CANDLES, findMember(server.world, 'emma'))
const shown = (field = DESC) => page().getByPlaceholderText<HTMLTextAreaElement>(field).value

async function openTask() {
  await openPage(HERE)
  open('pages/video/learningMatrix/setVideoDesc/index', { cutId: CANDLES })
  await waitFor(shown)
}

beforeEach(() => signInAs('emma'))

it('saves the translation and the texts of every account, with topics where they were asked for', async () => {
  const [first] = task().accounts
  const bodies = bodiesAt(SAVE)
  await openTask()
  await fill(DESC, 'A candle')
  await tap('仿文')
  await fill(DESC, 'One')
  await tap('下一个')
  await fill(DESC, 'Two')
  await tap('下一个')
  expect(toastText()).toBe('已经是最后一个了')
  await tap('热门话题')
  await tap('giftideas')
  await tap('完成')
  // It comes back to a new copy of the page, which begins with the translation.
  await waitFor(() => expect(shown()).toBe('A candle'))
  await tap('仿文')
  expect(shown()).toBe('Two#giftideas')
  await tap('上一个')
  expect(shown()).toBe('One')
  server.failNext(SAVE, { code: 500 })
  await tap('完成')
  expect(shown()).toBe('One')
  await tap('完成')
  await waitFor(() => expect(routes()).toEqual([HERE]))
  expect(bodies.at(-1)).toMatchObject({
    id: CANDLES,
    sourceVideoTranslate: 'A candle',
    matrixTaskAccountList: [
      {
        videoDescAiText: 'One',
        text: 'youtube-Cosy Corner TV(United States/English)',
        value: first!.id,
        currindex: 0,
      },
      { videoDescAiText: 'Two#giftideas', currindex: 1 },
    ],
  })
})

it('takes topics to the account that they were asked for, in whatever order the server lists them', async () => {
  const [, second] = task().accounts
  await openTask()
  await tap('仿文')
  await tap('下一个')
  await fill(DESC, 'Two')
  await tap('热门话题')
  await tap('giftideas')
  task().accounts.reverse()
  await tap('完成')
  await waitFor(() => expect(page().queryByText('giftideas')).toBeNull())
  await tap('完成')
  await waitFor(() => expect(second).toMatchObject({ videoDescAiText: 'Two#giftideas' }))
})

it('sends the texts of all accounts, also those that another phone has written meanwhile', async () => {
  const [, second] = task().accounts
  const bodies = bodiesAt(SAVE)
  await openTask()
  await tap('仿文')
  await fill(DESC, 'One')
  Object.assign(second!, { videoDescAiText: 'Written elsewhere' })
  setInFront(false)
  setInFront(true)
  await tap('下一个')
  await waitFor(() => expect(shown()).toBe('Written elsewhere'))
  task().record.sourceVideoTranslate = 'Translated elsewhere'
  await tap('完成')
  await waitFor(() => expect(routes()).toEqual([HERE]))
  expect(bodies).toMatchObject([
    {
      sourceVideoTranslate: 'Translated elsewhere',
      matrixTaskAccountList: [{ videoDescAiText: 'One' }, { videoDescAiText: 'Written elsewhere' }],
    },
  ])
})

it('forgets what was given up, also where another page works on the task', async () => {
  await openPage(HERE, { cutId: CANDLES })
  const beneath = take(useMatrixTask)
  await beneath.load()
  for (const text of ['Given up', 'A candle']) {
    open('pages/video/learningMatrix/setVideoDesc/index', { cutId: CANDLES })
    await waitFor(() => expect(shown()).toBe(beneath.data!.sourceVideoTranslate))
    await fill(DESC, text)
    back()
    await tap('直接退出')
    await waitFor(() => expect(routes()).toEqual([HERE]))
    expect(beneath.isChanged()).toBe(false)
  }
})

it('has AI write anew after the translation, and leaves accounts as they were of which nothing comes', async () => {
  const [, second] = task().accounts
  Object.assign(second!, { videoDescAiText: 'As it was' })
  await openTask()
  server.failNext(REWRITE, { code: 0, data: [{ videoNameAiText: 'New', videoDescAiText: 'New text' }] })
  await tap('重新仿写')
  await tap('仿文')
  await waitFor(() => expect(shown()).toBe('New text'))
  await tap('下一个')
  expect(shown()).toBe('As it was')
  await tap('原文')
  expect(page().getByPlaceholderText<HTMLTextAreaElement>(DESC).readOnly).toBe(true)
})

it('gives accounts what AI wrote for them, though they came in another order meanwhile', async () => {
  await openTask()
  await tap('仿文')
  const isFirst = () => page().getByText('上一个').closest('button')!.getAttribute('aria-disabled') === 'true'
  expect(isFirst()).toBe(true)
  server.failNext(REWRITE, { code: 0, data: [{ videoDescAiText: 'One' }, { videoDescAiText: 'Two' }] })
  const answer = holdNext(REWRITE)
  await tap('重新仿写')
  task().accounts.reverse()
  setInFront(false)
  setInFront(true)
  await waitFor(() => expect(isFirst()).toBe(false))
  answer()
  await waitFor(() => expect(shown()).toBe('One'))
})

it('asks before AI writes over words of the member that are not on the screen', async () => {
  const QUESTION = /^AI将为所有账号重新仿写/
  const requests = bodiesAt(REWRITE)
  await openTask()
  await tap('仿文')
  await fill(DESC, 'One')
  for (const elsewhere of ['下一个', '译文']) {
    await tap(elsewhere)
    await tap('重新仿写')
    await see(QUESTION)
    await tap('取消')
  }
  expect(requests).toEqual([])
  await tap('重新仿写')
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('操作成功'))

  // What AI wrote itself it may write anew.
  await tap('重新仿写')
  await waitFor(() => expect(requests).toHaveLength(2))
  await tap('仿文')
  await fill(DESC, 'Two')
  await tap('重新仿写')
  await waitFor(() => expect(requests).toHaveLength(3))
  expect(page().queryByText(QUESTION)).toBeNull()
})

it('saves what the member has written, not what AI writes for who has gone back already', async () => {
  await openTask()
  await tap('仿文')
  await fill(DESC, 'One')
  const answer = holdNext(REWRITE)
  await tap('重新仿写')
  back()
  await see('直接退出')
  answer()
  await allAnswered()
  await tap('保存')
  await waitFor(() => expect(routes()).toEqual([HERE]))
  expect(task().accounts[0]).toMatchObject({ videoDescAiText: 'One' })
})

it('has titles on YouTube only, and adds topics to them there', async () => {
  const { accounts } = findMember(server.world, 'emma')!
  const [one] = task().accounts
  one!.shortVideoAccountId = accounts.find(({ platform }) => platform === 'youtube')!.id
  task().accounts = [one!]
  await openTask()
  await tap('仿文')
  await fill(TITLE, 'Candles')
  await userEvent.click(page().getByText('热门话题'))
  await tap('giftideas')
  await tap('完成')
  await tap('仿文')
  await waitFor(() => expect(shown(TITLE)).toBe('Candles#giftideas'))
})

it('shows the texts of a task without accounts, and leads back', async () => {
  task().accounts = []
  await openTask()
  await tap('去制作')
  await waitFor(() => expect(routes()).toEqual([HERE]))
})
