import { expect, it, vi } from 'vitest'
import { openPage, page } from '@tests/app'
import { mountIn } from '@tests/component'
import { setInFront } from '@/platform/pages/stack'
import CustomSuccess from './CustomSuccess.vue'

it('leaves by itself once, after five seconds in view', async () => {
  await openPage('pages/common/agreement/index')
  vi.useFakeTimers()
  const onBack = vi.fn()
  mountIn(CustomSuccess, { text: 'Return', onBack })
  const button = () =>
    page()
      .getByText(/Return/)
      .textContent?.replace(/\s/g, '')
  await vi.advanceTimersByTimeAsync(1000)
  expect(button()).toBe('Return4s')
  setInFront(false)
  await vi.advanceTimersByTimeAsync(60_000)
  setInFront(true)
  await vi.advanceTimersByTimeAsync(3000)
  expect(button()).toBe('Return1s')
  expect(onBack).not.toBeCalled()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(onBack).toBeCalledTimes(1)
})
