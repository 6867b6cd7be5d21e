import { expect, it } from 'vitest'
import { openPage, page, see } from '@tests/app'

it('shows the way of a parcel, each date above its time', async () => {
  const event = (dateTime: string | null, status: string) => ({ dateTime, status, location: '' })
  const logJson = JSON.stringify({
    carrierName: '云途',
    trackingNo: 'YT1',
    items: [event('2027-01-02 08:30 UTC', '已签收'), event('2027-01-01', '运输中'), event(null, '已揽收')],
  })
  await openPage('pages/order/logistics/index', { logJson })
  await see('云途')
  await see('YT1')
  const [latest, , first] = page().getAllByRole('listitem')
  expect([...latest!.querySelectorAll('time span')].map((part) => part.textContent)).toEqual([
    '2027-01-02',
    '08:30',
  ])
  expect(first!.textContent).toContain('已揽收')
})

it.each([undefined, '', 'no JSON', 'null', '[]', '{"items":3}'])(
  'has nothing to show of %j',
  async (logJson) => {
    await openPage('pages/order/logistics/index', { logJson })
    await see('没有数据哦～')
  },
)
