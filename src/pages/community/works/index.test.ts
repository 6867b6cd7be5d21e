import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { beSignedIn, openPage, page, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

it('shows a work that has entered from another phone as entered', async () => {
  beSignedIn()
  const { id: aId, platform, entries } = server.world.activities.find(({ id }) => id === 35)!
  await openPage('pages/community/works/index', { aId, platform, setUp: 1, sTime: '' })
  const work = await page().findByRole('checkbox', { name: '雨后花园的味道' })
  await userEvent.click(work)
  entries.set(
    demo().id,
    demo().releases.map(({ id }) => id),
  )
  await tap('立即参赛')
  await waitFor(() => expect(toastText()).toBe('作品已参赛或不存在'))
  await waitFor(() => expect(work).toHaveProperty('disabled', true))
})
