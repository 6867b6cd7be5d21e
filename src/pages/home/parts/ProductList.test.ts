import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { back, stack } from '@/platform/pages'
import { beSignedIn, openPage, page, waitFor } from '@tests/app'
import { reachEnd } from '@tests/intersection'
import { demo } from '@tests/server'

const rows = () =>
  page()
    .queryAllByRole('article')
    .map((row) => row.textContent)
const addMarks = () => page().queryAllByLabelText('确定添加')

it.each(['pages/home/HighGoodsList/index', 'pages/home/HotCommodityList/index'] as const)(
  '%s opens a product, and shows the same rows as they are now on the way back',
  async (route) => {
    beSignedIn()
    await openPage(route)
    await waitFor(() => expect(rows()).toHaveLength(10))
    reachEnd()
    await waitFor(() => expect(rows()).toHaveLength(20))
    const before = rows()
    const marks = addMarks().length

    const perfume = page().getByText('晨雾花园女士淡香水 50ml')
    await userEvent.click(perfume)
    expect(stack().at(-1)).toEqual({
      route: 'pages/product/detail/index',
      query: { id: '5012', dId: '206', t: '晨雾花园女士淡香水 50ml', p: '7.2' },
    })
    demo().selection.add(5012)
    back()
    await waitFor(() => expect(addMarks()).toHaveLength(marks - 1))
    expect(rows()).toEqual(before)
    // Its row was never taken away, which would have moved the page.
    expect(perfume.isConnected).toBe(true)
  },
)
