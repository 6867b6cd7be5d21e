import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open } from '@/platform/pages'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { setEndInView } from '@tests/intersection'
import { demo, loseAnswer, server } from '@tests/server'

const ACCOUNTS = 'pages/video/matrix/accounts/index'
const SHOTS = 'pages/video/matrix/setCamera/index'
const ELSEWHERE = 'pages/common/questons/index'

const MASTER = 601
const FOLLOWER = 602
/** It has goods, and accounts on two platforms. */
const task = () => demo().mixCutTasks.find(({ id }) => id === 702)!
const chosenIds = () => task().accounts.map(({ shortVideoAccountId }) => shortVideoAccountId)
const openAccounts = () => openPage(ACCOUNTS, { cutId: task().id })

const mark = (name: string) => page().findByRole('checkbox', { name })
const isTicked = async (name: string) => (await mark(name)).getAttribute('aria-checked')
const toggle = async (name: string) => userEvent.click(await mark(name))

beforeEach(beSignedIn)

it('saves the chosen accounts, also a follower without its master, and then the step', async () => {
  task().accounts = []
  task().record.step = 1
  const saves = bodiesAt(API.video.matrix.saveAccount(task().id))
  await openAccounts()
  await see('主力号')
  await tap('下一步')
  expect([saves, toastText()]).toEqual([[], ''])

  await toggle('cosy.corner.deals')
  server.failNext(API.video.matrix.saveAccount(task().id), { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect([routes(), task().record.step]).toEqual([[ACCOUNTS], 1])
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([ACCOUNTS, SHOTS]))
  expect([chosenIds(), task().record.step]).toEqual([[FOLLOWER], 2])

  back()
  await toggle('主力号')
  await tap('下一步')
  await waitFor(() => expect(chosenIds()).toEqual([MASTER, FOLLOWER]))
  expect(saves.at(-1)).toEqual({
    chooseAccountIdList: [MASTER, FOLLOWER].map((id) => ({
      id,
      productPublishId: task().record.productPublishId,
      windowSaleGoodsId: expect.any(String),
      ownerProductUrl: expect.any(String),
    })),
  })
})

it('knows new accounts when it is shown again, and keeps what the member has changed', async () => {
  setEndInView(true)
  await openAccounts()
  await toggle('主力号')
  open(ELSEWHERE)
  const { accounts } = demo()
  // Another platform comes first now.
  accounts.reverse()
  accounts.push({ ...accounts.find(({ id }) => id === MASTER)!, id: 699, displayName: '新账号' })
  back()
  await toggle('新账号')
  expect(await Promise.all(['主力号', 'cosy.corner.deals', '新账号'].map(isTicked))).toEqual([
    ...['false', 'true', 'true'],
  ])
})

it('changes no more than the member has, whatever another phone has chosen since', async () => {
  const [master, follower, third] = task().accounts
  task().accounts = [master!]
  await openAccounts()
  await see('主力号')
  task().accounts = [master!, follower!]
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([ACCOUNTS, SHOTS]))
  expect(chosenIds()).toEqual([MASTER, FOLLOWER])

  back()
  await toggle('主力号')
  loseAnswer(API.video.matrix.saveAccount(task().id))
  await tap('下一步')
  await waitFor(() => expect(chosenIds()).toEqual([FOLLOWER]))
  task().accounts.push(third!)
  await toggle('主力号')
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([ACCOUNTS, SHOTS]))
  expect(chosenIds()).toEqual([MASTER, FOLLOWER, third!.shortVideoAccountId])
})

it('leads a member without accounts to where they are added', async () => {
  const tiktok = { platform: 'tiktok', shortVideoAccountList: [] }
  const { accounts } = API.video.matrix
  const master = { id: 1, platform: 'youtube', nickName: 'Cosy TV', displayList: true }
  server.failNext(accounts(task().id), {
    data: [tiktok, { platform: 'youtube', shortVideoAccountList: [master] }],
  })
  await openAccounts()
  await tap('youtube')
  await see('Cosy TV')
  expect(page().queryByText('去添加')).toBeNull()

  open(ELSEWHERE)
  server.failNext(accounts(task().id), { data: [tiktok] })
  back()
  await tap('去添加')
  await waitFor(() => expect(routes().at(-1)).toBe('pages/my/third/index'))
})
