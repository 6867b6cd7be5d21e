import { expect, it } from 'vitest'
import { API } from '@/config/api'
import { fill, openPage, page, see, signInAs, waitFor } from '@tests/app'
import { topPage } from '@tests/component'
import { server } from '@tests/server'

const claimElsewhere = () =>
  server.world.activities
    .find(({ id }) => id === 30)!
    .receipts.set('1000', { activityId: '30', activityMemberId: '3002', awardType: '1' })

it.each([
  [
    'also when the list is not answered afterwards',
    () => server.failNext(API.community.awardList, { code: 500 }),
  ],
  ['also when another phone has claimed it', claimElsewhere],
])('credits a prize once, %s', async (_, prepare) => {
  signInAs('emma')
  await openPage('pages/community/award/index', { id: 30, indicator: 2 })
  const [amount] = await page().findAllByText(/x1,000/)
  const button = amount!.closest('.prize')!.querySelector('button')!
  expect(button.textContent).toBe('领取')
  prepare()
  button.click()
  await waitFor(() => expect([button.textContent, button.disabled]).toEqual(['已领取', true]))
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
