import { expect, it } from 'vitest'
import { API } from '@/config/api'
import { fill, openPage, page, see, signInAs, waitFor } from '@tests/app'
import type { PrizeReceipt } from '@/types/community'
import { topPage } from '@tests/component'
import { server } from '@tests/server'

const LIST = 'pages/community/award/index'

function claimElsewhere(activityId: number, said: Partial<PrizeReceipt> = {}) {
  const { receipts } = server.world.activities.find(({ id }) => id === activityId)!
  receipts.set('1000', { activityId: String(activityId), activityMemberId: '', awardType: '', ...said })
}

const refuseList = () => server.failNext(API.community.awardList, { code: 500 })

it.each([
  ['also when the list is not answered afterwards', refuseList],
  ['also when another phone has claimed it', () => claimElsewhere(30)],
])('credits a prize once, %s', async (_, prepare) => {
  signInAs('emma')
  await openPage(LIST, { id: 30, indicator: 2 })
  const [amount] = await page().findAllByText(/x1,000/)
  const button = amount!.closest('.prize')!.querySelector('button')!
  expect(button.textContent).toBe('领取')
  prepare()
  button.click()
  await waitFor(() => expect([button.textContent, button.disabled]).toEqual(['已领取', true]))
})

it('sends no prize to another address than another phone has given for it', async () => {
  signInAs('emma')
  await openPage(LIST, { id: 28, indicator: 2 })
  const claim = (await see('Monthly cup no. 7')).closest('.prize')!.querySelector('button')!
  claimElsewhere(28, { receiveName: '周小川', receivePhone: '13711112222', address: '滨江路 8 号' })
  claim.click()
  const name = await page().findByDisplayValue('周小川')
  expect(name).toHaveProperty('readOnly', true)
})

it('names the list of the activity that it was opened from, not of others', async () => {
  signInAs('emma')
  await openPage(LIST, { id: 28, indicator: 2 })
  const prize = (await see('Monthly cup no. 7')).closest('.prize')!
  const headings = page().getAllByRole('heading', { level: 3 })
  expect(headings.length).toBeGreaterThan(1)
  const named = headings.filter(({ textContent }) => textContent.includes('榜单 - '))
  expect(named).toEqual([prize.querySelector('h3')])
})

it.each([
  ['by post', 2, 1],
  ['otherwise', 3, 0],
])('says of a prize that comes %s whether it is posted', async (_, aWay, notes) => {
  signInAs('emma')
  await openPage('pages/community/award/accept-award', { aWay, aId: 28, mId: 2802 })
  await see('提交')
  expect(page().queryAllByText(/奖品通过邮寄的方式发放/)).toHaveLength(notes)
})

it('takes an address anew that the server no longer has', async () => {
  signInAs('emma')
  server.failNext(API.community.receivePrizeMember, { data: null })
  await openPage('pages/community/award/accept-award', { aWay: 2, aId: 28, mId: 2802, isEdit: true })
  await fill('请输入姓名', '小莫')
  expect(page().getByDisplayValue('小莫')).toBeDefined()
})

it('marks only the note to be written where the rest was given before', async () => {
  signInAs('emma')
  const given = { receiveName: '小莫', receivePhone: '13800138000', address: '文三路 90 号', remark: '' }
  server.failNext(API.community.receivePrizeMember, { data: given })
  await openPage('pages/community/award/accept-award', { aWay: 2, aId: 28, mId: 2802, isEdit: true })
  await see('特殊备注')
  const marked = [...topPage().querySelectorAll('.van-field__label--required')]
  expect(marked.map((label) => label.textContent)).toEqual(['特殊备注'])
})
