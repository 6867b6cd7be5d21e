import { fireEvent } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { nextTick } from 'vue'
import { expect, it, vi } from 'vitest'
import { page } from '@tests/app'
import { mountIn } from '@tests/component'
import QuorvexCode from './QuorvexCode.vue'

it('hands over a code when it is complete, and nothing when a digit is missing', async () => {
  const onCbCode = vi.fn()
  mountIn(QuorvexCode, { onCbCode, codeLength: 4 })
  const boxes = page().getByRole('textbox')
  expect(document.activeElement).toBe(boxes)
  await userEvent.paste('12 34')
  await userEvent.keyboard('5{Backspace}')
  expect(onCbCode.mock.calls).toEqual([['1234'], ['']])
})

it('reads along while a keyboard puts marks between the letters that it composes, and leaves them alone', async () => {
  const onCbCode = vi.fn()
  mountIn(QuorvexCode, { onCbCode, inputType: 'text', wrongCode: 'quvixx' })
  const boxes = page().getByRole<HTMLInputElement>('textbox')
  const compose = (value: string) => fireEvent.input(boxes, { target: { value }, isComposing: true })
  for (const text of ['qu', "qu'v", "qu'vi'x", "qu'vi'xx", "qu'vi'xxa", "qu'vi'xxa'b"]) {
    compose(text)
    expect(boxes.value).toBe(text)
    await nextTick()
  }
  expect(onCbCode.mock.calls.flat().filter(Boolean)).toEqual(['quvixx'])
  fireEvent.compositionEnd(boxes)
  expect(boxes.value).toBe('ab')
})

it('lets the member ask again when the countdown has ended, also of a phone that slept', async () => {
  vi.useFakeTimers()
  const onGetCode = vi.fn()
  const boxes = mountIn(QuorvexCode, { onGetCode })
  const again = page().getByRole('button')
  const textAfter = async (ms: number) => {
    vi.advanceTimersByTime(ms)
    await nextTick()
    return again.textContent.trim()
  }
  expect(await textAfter(0)).toBe('获取验证码')
  boxes.doStart()
  boxes.doStart()
  expect(await textAfter(1000)).toBe('重新发送（59s）')
  expect(await textAfter(9000)).toBe('重新发送（50s）')
  again.click()
  expect(onGetCode).not.toHaveBeenCalled()
  vi.setSystemTime(Date.now() + 40_000)
  expect(await textAfter(1000)).toBe('重新发送（9s）')
  expect(await textAfter(9000)).toBe('重新发送')
  expect(vi.getTimerCount()).toBe(0)
  again.click()
  expect(onGetCode).toHaveBeenCalledOnce()
})
