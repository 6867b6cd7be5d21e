import userEvent from '@testing-library/user-event'
import { expect, test, vi } from 'vitest'
import { reactive } from 'vue'
import { page } from '@tests/app'
import { mountIn } from '@tests/component'
import LongText from './LongText.vue'

test.each([
  ['stops typing at its limit, wherever the cursor is', '12345', 'a12345'],
  ['keeps a longer text that was there', '12345678', '12345678'],
])('%s', async (_, modelValue, expected) => {
  const props = reactive({
    modelValue,
    limit: 6,
    'onUpdate:modelValue': vi.fn((text: string) => (props.modelValue = text)),
  })
  mountIn(LongText, props)
  const field = page().getByRole<HTMLTextAreaElement>('textbox')
  await userEvent.type(field, 'ab', { initialSelectionStart: 0, initialSelectionEnd: 0 })
  expect([field.value, props.modelValue]).toEqual([expected, expected])
})
