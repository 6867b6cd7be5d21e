import { expect, it, vi } from 'vitest'
import { tap } from '@tests/app'
import { mountIn } from '@tests/component'

const phone = vi.hoisted(() => {
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  return { write: vi.fn(), writeSecret: vi.fn() }
})
vi.mock('@capacitor/clipboard', () => ({ Clipboard: { write: phone.write } }))
vi.mock('@capacitor/core', () => ({ registerPlugin: () => ({ write: phone.writeSecret }) }))

import CopyRow from './CopyRow.vue'

it.each([
  ['账号', false, phone.write, phone.writeSecret],
  ['密码', true, phone.writeSecret, phone.write],
])('copies "%s" so that Android shows only what is no secret', async (text, isSecret, used, other) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android')
  mountIn(CopyRow, { text, value: 'cosytv', isSecret })
  await tap(text)
  await vi.waitFor(() => expect(used).toHaveBeenCalledExactlyOnceWith({ string: 'cosytv' }))
  expect(other).not.toHaveBeenCalled()
})
