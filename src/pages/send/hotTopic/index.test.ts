import { expect, it } from 'vitest'
import { beSignedIn, openPage, page, reopenPage, see, tap } from '@tests/app'

const PAGE = 'pages/send/hotTopic/index'
const query = { shortVideoDesc: 'Lamp', shortVideoAccountIds: '601' }

it('takes a topic out again by another tap, whatever has been added and loaded since', async () => {
  beSignedIn()
  await openPage(PAGE, query)
  const text = () => page().getByPlaceholderText<HTMLTextAreaElement>(/输入你的话题/).value
  await tap('giftideas')
  await tap('homedecor')
  expect(text()).toBe('Lamp#giftideas#homedecor')
  await tap('giftideas')
  expect(text()).toBe('Lamp#homedecor')

  await reopenPage(PAGE, query)
  await see('homedecor')
  await tap('homedecor')
  expect(text()).toBe('Lamp')
})
