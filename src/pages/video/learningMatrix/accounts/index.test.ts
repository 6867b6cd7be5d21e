import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open } from '@/platform/pages'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { learningTask, server } from '@tests/server'

const BEFORE = 'pages/common/questons/index'
const GOODS = 'pages/video/learningMatrix/setTakeGoods/index'
const ACCOUNTS = 'pages/video/learningMatrix/accounts/index'
const REDRAW = 'pages/video/redrawingVideo/setRddrawingVideo/index'
const EDITOR = 'pages/video/learningMatrix/setCamera/index'

const { accounts, detail, saveAccount } = API.video.learningMatrix.other
const OPEN = 688
const HANDED_IN = 699
const FOLLOWER = 602
const task = () => learningTask(OPEN)
const chosenIds = () => task().accounts.map(({ shortVideoAccountId }) => shortVideoAccountId)

beforeEach(beSignedIn)

it('saves the accounts with the step, and goes on only when the server has them', async () => {
  const saves = bodiesAt(saveAccount(OPEN))
  await openPage(ACCOUNTS, { cutId: OPEN })
  await see('主力号')
  await tap('下一步')
  expect([toastText(), saves]).toEqual(['请先选择账号', []])

  await userEvent.click(page().getByRole('checkbox', { name: 'cosy.corner.deals' }))
  server.failNext(saveAccount(OPEN), { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(routes()).toEqual([ACCOUNTS])
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([ACCOUNTS, REDRAW]))
  expect([chosenIds(), task().record.step]).toEqual([[FOLLOWER], 3])
})

it('leads back to the goods of the same task, as the member has left them', async () => {
  for (const [cutId, left] of [
    [OPEN, [GOODS]],
    [HANDED_IN, [GOODS, GOODS]],
  ] as const) {
    await openPage(GOODS, { cutId })
    open(ACCOUNTS, { cutId: OPEN })
    await tap('发布目标')
    await waitFor(() => expect(routes()).toEqual(left))
  }
})

it('chooses all accounts of a platform that can be chosen, and gives them up again', async () => {
  await openPage(ACCOUNTS, { cutId: OPEN })
  const ticks = () =>
    page()
      .getAllByRole('checkbox')
      .slice(0, 3)
      .map((box) => box.getAttribute('aria-checked'))
  await userEvent.click((await page().findAllByRole('checkbox'))[0]!)
  // One that is chosen already does not turn it round.
  await userEvent.click(page().getAllByText('全选')[0]!)
  // The cloud phone of the last one has ended.
  expect(ticks()).toEqual(['true', 'true', 'false'])
  await tap('取消全选')
  expect(ticks()).toEqual(['false', 'false', 'false'])
})

it('shows the accounts of a task whose source was handed in, and goes on without a save', async () => {
  server.failNext(detail(HANDED_IN), { code: 500 })
  const saves = bodiesAt(saveAccount(HANDED_IN))
  await openPage(ACCOUNTS, { cutId: HANDED_IN })
  await tap('重试')
  await see('主力号')
  expect(page().queryAllByRole('checkbox')).toEqual([])
  expect(page().queryByText('cosy.corner.deals')).toBeNull()
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([ACCOUNTS, EDITOR]))
  expect(saves).toEqual([])
})

it('keeps a choice for the member who comes back, unless the source was handed in meanwhile', async () => {
  const box = () => page().findByRole('checkbox', { name: 'cosy.corner.deals' })
  const openAccounts = async () => {
    open(ACCOUNTS, { cutId: OPEN })
    await waitFor(() => expect(routes()).toEqual([BEFORE, ACCOUNTS]))
  }
  const leave = async () => {
    back()
    await waitFor(() => expect(routes()).toEqual([BEFORE]))
  }
  await openPage(BEFORE)
  await openAccounts()
  await userEvent.click(await box())
  await leave()
  await openAccounts()
  expect((await box()).getAttribute('aria-checked')).toBe('true')

  task().record.allowUpdateOneAndTwo = false
  await leave()
  await openAccounts()
  await see(/商品和账号不能再修改/)
  await waitFor(() => expect(page().queryByText('cosy.corner.deals')).toBeNull())
})

it('leads a member without accounts to where they are added', async () => {
  server.failNext(accounts(OPEN), { data: [{ platform: 'tiktok', shortVideoAccountList: [] }] })
  await openPage(ACCOUNTS, { cutId: OPEN })
  await tap('去添加')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/my/third/index'))
})
