import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { stack } from '@/platform/pages'
import { beSignedIn, openPage, page, see, waitFor } from '@tests/app'
import { server } from '@tests/server'

beforeEach(beSignedIn)

it('lists all activities or those with works of the member, and opens one', async () => {
  await openPage('pages/community/index')
  expect(await page().findAllByRole('heading')).toHaveLength(10)

  await userEvent.click(page().getByRole('tab', { name: '我' }))
  const entered = server.world.activities.filter(({ entries }) => entries.get('1001')?.length)
  await waitFor(() => expect(page().getAllByRole('heading')).toHaveLength(entered.length))

  await userEvent.click(await see('高佣好物冲刺'))
  expect(stack().at(-1)).toEqual({ route: 'pages/community/detail/index', query: { id: '37', sys: '2' } })
})
