import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { back, open, stack } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { userBack } from '@/platform/pages/start'
import { MatrixTaskStatus, PublishTimeConfig } from '@/types/matrix'
import {
  bodiesAt,
  fill,
  openPage,
  page,
  pick,
  routes,
  see,
  signInAs,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { holdNext, loseAnswer, server } from '@tests/server'
import { findMember } from '@dev-server/world'

const PAGE = 'pages/video/matrix/setPost/index'
const HERE = 'pages/common/questons/index'
const HISTORY = 'pages/video/index'
const PUBLISH = '/mix/cut/update/publish/new'
/** On TikTok and Instagram; sells nothing. */
const LIPSTICK = 694
/** Sells, on YouTube too. */
const EARBUDS = 693

const taskOf = (id: number) => findMember(server.world, 'emma')!.mixCutTasks.find((task) => task.id === id)!
const fields = () => waitFor(() => page().getAllByPlaceholderText<HTMLTextAreaElement>('请输入'))
/** The account that is shown first when the page opens comes first. */
const texts = async () => (await fields()).map(({ value }) => value)

async function openTask(cutId: number) {
  await openPage(HERE)
  open(PAGE, { cutId })
  await fields()
}

async function write(account: number, text: string) {
  await fields()
  const tab = page().getAllByRole('tab')[account]!
  await userEvent.click(tab)
  await waitFor(() => expect(tab.getAttribute('aria-selected')).toBe('true'))
  const field = (await fields()).find((one) => !one.closest('[inert]'))!
  await userEvent.clear(field)
  await userEvent.type(field, text)
}

/** With one text for all accounts, of which one does not say by itself who may see the videos. */
async function publish(row = '请选择', scope = 'Everyone') {
  await fields()
  const [ownTexts] = page().queryAllByText('单独编辑')
  if (ownTexts) await userEvent.click(ownTexts)
  await write(0, 'Cosy')
  await waitFor(() => expect(page().getByText('下一步').closest('button')!.disabled).toBe(false))
  await tap('下一步')
  expect(page().queryByText('一键设置')).toBeNull()
  await pick(row, scope)
  await tap('确定')
}

beforeEach(() => signInAs('emma'))

it('publishes the videos of a task, with the time that an account has of its own', async () => {
  const [tiktok, instagram] = taskOf(LIPSTICK).accounts
  const bodies = bodiesAt(PUBLISH)
  await openTask(LIPSTICK)
  // On another phone.
  instagram!.publishTimeConfig = PublishTimeConfig.byHand
  await publish()
  await waitFor(() => expect(routes()).toEqual([HERE, HISTORY]))
  expect(toastText()).toBe('操作成功')
  const entry = { videoDesc: 'Cosy', forChild: 0 }
  expect(bodies).toEqual([
    {
      id: LIPSTICK,
      productId: LIPSTICK,
      configStatus: 1,
      coverPicConfig: '',
      publishTarget: 1,
      taskType: 1,
      configType: 2,
      publishTimeConfig: 2,
      shortVideoDesc: '',
      videoId: '',
      selectProduct: {},
      mixCutAccountList: [
        expect.objectContaining({ ...entry, id: tiktok!.id, platform: 'tiktok', publishTimeConfig: null }),
        expect.objectContaining({
          ...entry,
          id: instagram!.id,
          shortVideoAccountId: 608,
          publishTimeConfig: 3,
        }),
      ],
      accountIds: [
        expect.objectContaining({ id: tiktok!.id, accountId: 601, languageId: 153, shortVideoDesc: 'Cosy' }),
        expect.objectContaining({ id: instagram!.id, accountId: 608 }),
      ],
      platformsAccount: [601, 608],
    },
  ])
})

it('leads from selling videos to what is still to be done by hand', async () => {
  taskOf(EARBUDS).accounts.splice(0, 2)
  await openTask(EARBUDS)
  await tap('youtube')
  await fill('请输入视频标题', 'Earbuds')
  await publish('请选择频道', 'Cosy Corner Shorts')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/video/matrix/information/index'))
  back()
  expect(routes()).toEqual([HERE])
})

it('finds out by itself that a publication has arrived whose answer was lost', async () => {
  const bodies = bodiesAt(PUBLISH)
  await openTask(LIPSTICK)
  loseAnswer(PUBLISH)
  await publish()
  await waitFor(() => expect(routes()).toEqual([HERE, HISTORY]))
  expect(bodies).toHaveLength(1)
})

it('publishes once though the member has left before the answer, and opened the page anew', async () => {
  const bodies = bodiesAt(PUBLISH)
  const answer = holdNext(PUBLISH)
  await openTask(LIPSTICK)
  await publish()
  await waitFor(() => expect(bodies).toHaveLength(1))
  userBack()
  expect(routes()).toEqual([HERE])
  taskOf(LIPSTICK).accounts.reverse()
  open(PAGE, { cutId: LIPSTICK })
  answer()
  // What was set is still there.
  await fields()
  await tap('下一步')
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([HERE, HISTORY]))
  expect(bodies).toHaveLength(1)
})

it.each([
  ['on this phone', true],
  ['on another', false],
])('does not call a text published while another one was, %s', async (_, isHere) => {
  await openTask(LIPSTICK)
  const answer = isHere ? holdNext(PUBLISH) : undefined
  if (isHere) {
    await publish()
    userBack()
    open(PAGE, { cutId: LIPSTICK })
    answer?.()
  } else {
    await fields()
    Object.assign(taskOf(LIPSTICK).record, { configStatus: 1, status: MatrixTaskStatus.publishing })
  }
  await write(0, 'Right')
  await write(1, 'Right')
  await tap('下一步')
  if (!isHere) await pick('请选择', 'Everyone')
  await tap('确定')
  await see(/修改前的内容已经提交发布/)
  await tap('查看历史')
  await waitFor(() => expect(routes()).toEqual([HERE, HISTORY]))
})

it('keeps what was set while the accounts are loaded anew, and leaves no older copy behind after the topics', async () => {
  const { record, accounts } = taskOf(LIPSTICK)
  record.coverPicConfig = 2
  await openTask(LIPSTICK)
  await write(0, 'One')
  await write(1, 'Two')
  await tap('热门话题')
  await tap('giftideas')
  await tap('完成')
  await waitFor(async () => expect(await texts()).toEqual(['Two#giftideas', 'One']))
  await write(1, 'Three')
  accounts.shift()
  setInFront(false)
  setInFront(true)
  await waitFor(async () => expect(await texts()).toEqual(['Three']))
  userBack()
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual([HERE]))
})

it('goes on with the account that it shows, though the accounts come in another order', async () => {
  const { accounts } = taskOf(LIPSTICK)
  await openTask(LIPSTICK)
  await write(1, 'Two')
  const platforms = () =>
    page()
      .getAllByRole('tab')
      .map(({ textContent }) => textContent)
  const before = platforms()
  accounts.reverse()
  setInFront(false)
  setInFront(true)
  await waitFor(() => expect(platforms()).toEqual(before.reverse()))
  await tap('热门话题')
  expect(stack().at(-1)!.query).toMatchObject({ shortVideoDesc: 'Two' })
})
