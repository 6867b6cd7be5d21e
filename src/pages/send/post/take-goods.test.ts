import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { STORAGE } from '@/config/storage'
import { back, open, stack } from '@/platform/pages'
import { removeStorageValue, setStorageValue } from '@/platform/storage'
import { beSignedIn, openPage, page, see, tap, toastText, waitFor } from '@tests/app'

const next = async () => (await see('下一步')).closest('button')!
const choose = async (role: string, name: string | RegExp) =>
  userEvent.click(await page().findByRole(role, { name }))
const opened = () => stack().at(-1)

beforeEach(beSignedIn)

it('leads to the publication with a product and an account of each platform', async () => {
  await openPage('pages/send/post/take-goods', { vId: 300, dur: 5, local: 'true' })
  const [product] = await page().findAllByRole('checkbox')
  await tap('下一步')
  expect(toastText()).toBe('请选择商品')
  await userEvent.click(product!)
  await tap('下一步')
  await choose('checkbox', '主力号')
  await choose('tab', /youtube/)
  // The product does not sell there.
  await choose('checkbox', 'Cosy Corner TV')
  await choose('tab', /instagram/)
  await choose('checkbox', 'cosy.corner.home')
  await tap('确认')
  await waitFor(() =>
    expect(opened()).toEqual({
      route: 'pages/send/post/index',
      query: {
        vId: '300',
        local: 'true',
        dur: '5',
        platforms: '601,608',
        pId: expect.stringMatching(/^\d+$/),
      },
    }),
  )
})

it('needs no product to draw visitors, and leaves the draft of another video alone', async () => {
  setStorageValue(STORAGE.post, { videoId: 299, publishType: 1, productId: 5001, selectProduct: {} })
  await openPage('pages/send/post/take-goods', { vId: 300, dur: 5 })
  await tap('仅引流')
  await tap('下一步')
  await choose('checkbox', '主力号')
  await tap('确认')
  await waitFor(() => expect(opened()?.query).toEqual({ vId: '300', dur: '5', platforms: '601' }))
  removeStorageValue(STORAGE.post)
})

it('takes over the draft of its own video', async () => {
  setStorageValue(STORAGE.post, { videoId: 300, publishType: 1, productId: 5001, selectProduct: {} })
  await openPage('pages/send/post/take-goods', { vId: 300, dur: 5 })
  expect((await next()).getAttribute('aria-disabled')).toBe('false')
  expect(page().queryByText('仅引流')).toBeNull()

  const [product] = await page().findAllByRole('checkbox')
  await userEvent.click(product!)
  open('pages/common/questons/index')
  await see('反馈与帮助')
  back()
  await tap('下一步')
  await choose('checkbox', '主力号')
  await tap('确认')
  // What the member has chosen since holds.
  await waitFor(() => expect(opened()?.query).toMatchObject({ pId: '5002' }))
  removeStorageValue(STORAGE.post)
})
