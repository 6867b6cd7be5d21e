import { expect, it, vi } from 'vitest'
import { setLanguage } from '@/app/store'
import { page, tap, toastText, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import CustomSelectType from './CustomSelectType.vue'

const chosen = () => page().queryByRole('radio', { checked: true })?.textContent ?? ''

it('asks until a card is chosen, and forgets the choice when cancelled', async () => {
  const onCbChange = vi.fn()
  const dialog = mountIn(CustomSelectType, { type: 2, onCbChange })
  dialog.init()
  await tap('不出镜')
  await tap('取消')
  await waitFor(() => expect(page().queryByRole('dialog')).toBeNull())
  dialog.init()
  await tap('确定')
  expect(toastText()).toBe('请选择')
  await tap('出镜')
  await tap('确定')
  expect(onCbChange.mock.calls).toEqual([[0]])
})

it('names the platform anew at each opening and starts from the given card', async () => {
  const dialog = mountIn(CustomSelectType, { type: 3, selectItem: { value: 1 } })
  dialog.init('TikTok')
  await tap('账号授权')
  expect(chosen()).toContain('授权个人TikTok账号')
  await tap('取消')
  dialog.init('YouTube')
  await page().findByText(/授权个人YouTube账号/)
  expect(chosen()).toContain('新账号代理申请')
  setLanguage('en')
  await page().findByText(/authorize personal YouTube account$/)
})
