import { beforeEach, expect, it } from 'vitest'
import { findMember } from '@dev-server/world'
import { openPage, page, see, signInAs, waitFor } from '@tests/app'
import { reachEnd } from '@tests/intersection'
import { server } from '@tests/server'
import { costRows, voiceNames } from './facts'

const BUNNY = 695

beforeEach(() => signInAs('emma'))

it('tells what a video was made of, and for whom', async () => {
  const { mixCutTasks, accounts } = findMember(server.world, 'emma')!
  const [video] = mixCutTasks.find(({ id }) => id === BUNNY)!.videos
  await openPage('pages/video/matrix/detail/video', { id: video!.id })
  await see(accounts.find(({ id }) => id === video!.accountId)!.nickName!)
  expect(page().getAllByText('选择音色')).toHaveLength(2)
  await see('镜头2')
  expect(page().getAllByText('标准文案:')).toHaveLength(2)
})

it('sums up a task that was paid, with the texts of each account', async () => {
  await openPage('pages/video/matrix/detail/index', { cutId: BUNNY })
  for (const text of ['数字豆支付', '带货商品', '参与账号']) await see(text)
  reachEnd()
  await waitFor(() => expect(page().getAllByText(/^tiktok-.+\(.+\/.+\)$/)).toHaveLength(6))
})

it('leaves out what there is not', () => {
  expect(voiceNames({ timbreName: 'A,B' })).toEqual(['A', 'B'])
  expect(voiceNames({ timbreName: '', chooseTimbreName: 'C' })).toEqual(['C'])
  expect(voiceNames({})).toEqual([])
  expect(costRows({ payType: 4 })).toEqual([])
  expect(costRows({ shouldPrice: 32, shouldBalancePrice: 3200 })).toEqual([
    { text: '制作费用', value: '¥32/3200' },
  ])
})
