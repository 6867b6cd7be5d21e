/*
 * Buys a YouTube account from the form to the order, where the member chooses just a language.
 */
import { beforeEach, expect, it } from 'vitest'
import { beSignedIn, openPage, page, pick, see, tap, waitFor } from '@tests/app'
import { server } from '@tests/server'

beforeEach(beSignedIn)

it('sells one kind of accounts of its platform', async () => {
  await openPage('pages/my/third/apply/Youtube/index', { platform: 'youtube' })
  await pick('默认语言', '英语')
  await tap('确认')
  await see('x 1 个')
  expect(page().queryByText('+ 去添加')).toBeNull()
  await tap('下一步')
  // The single line is ordered as a master account, one piece, without the member setting either.
  const request = { buyAccountDtoList: [{ platform: 'youtube', isMaster: '1', num: 1 }] }
  await waitFor(() => expect(server.world.orders).toMatchObject([{ request }]))
})
