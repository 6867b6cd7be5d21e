/*
 * Opens the payments page against the simulated server and reads back what a member sees of a
 * record: its time, way of payment and amount. The first test puts one made-up record in the next
 * reply, the second books an entry in the ledger.
 */
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import type { PayRecord } from '@/types/wallet'
import { book } from '@dev-server/ledger'
import { RECHARGE } from '@dev-server/seed/ledger'
import { beSignedIn, openPage, page, see } from '@tests/app'
import { demo, server } from '@tests/server'

const RECORDS = 'pages/my/payRecord/index'

beforeEach(beSignedIn)

it.each<[Partial<PayRecord>, string, string]>([
  [{ paymentMethod: 3, transAmount: 1234.5 }, '2027-01-02 08:00 银行卡', '￥1,234.5'],
  [{ paymentMethod: 6, transAmount: 12 }, '2027-01-02 08:00', '￥12.00'],
])('tells how and how much was paid: %j', async (paid, when, amount) => {
  const data = [{ id: 1, transType: 5, transTypeName: '充值', transDate: '2027-01-02 08:00', ...paid }]
  server.failNext(API.my.payRecord, { data })
  await openPage(RECORDS)
  await see(when)
  await see(amount)
})

it('begins with what was bought last', async () => {
  book(demo(), 'digitalCoinBalance', 77, RECHARGE)
  await openPage(RECORDS)
  await see('77 数字豆')
  // The entry booked last has to be the first article: 77 coins stand there with ￥0.77, a
  // hundredth of their number.
  expect(page().getAllByRole('article')[0]!.textContent).toContain('￥0.77')
})
