import { expect, it, vi } from 'vitest'
import { openUrl } from './runtime'

it.each([
  'javascript:alert(1)',
  ' javascript:alert(1)',
  'data:text/html,<script>alert(1)</script>',
  'file:///etc/hosts',
  'intent://scan/#Intent;end',
  '',
])('opens nothing for "%s"', async (address) => {
  const open = vi.spyOn(window, 'open')
  await expect(openUrl(address)).rejects.toEqual({ errMsg: 'openUrl:fail unknown kind of address' })
  expect(open).not.toBeCalled()
})
