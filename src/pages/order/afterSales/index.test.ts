import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { stack } from '@/platform/pages'
import { beSignedIn, fill, openPage, page, see, tap, waitFor } from '@tests/app'
import { demo } from '@tests/server'

it('finds what buyers send back by its own number, and leads to it', async () => {
  beSignedIn()
  const returns = demo().sales.filter((sale) => sale.return)
  returns[1]!.return!.warehousingType = 7
  await openPage('pages/order/afterSales/index')
  await see(/AS30021/)
  await fill('请输入售后单号', returns[1]!.return!.asNo)
  await userEvent.click(page().getByLabelText('搜索'))
  await waitFor(() => expect(page().getAllByRole('article')).toHaveLength(1))
  await see('7')
  await tap('售后详情')
  const query = { p: 'af', no: returns[1]!.return!.asNo }
  expect(stack().at(-1)).toEqual({ route: 'pages/order/detail/index', query })
})
