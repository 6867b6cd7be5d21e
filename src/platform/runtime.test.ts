import { expect, it, vi } from 'vitest'
import { systemText } from './locale'
import { notices, toast } from './notice'
import { loadPart, openUrl } from './runtime'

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

it.each([
  ['starts anew once the site answers again', 200, 1, undefined],
  ['says so while it does not', 503, 0, systemText('lost')],
])('where a part of the app did not come, it %s', async (_, status, times, told) => {
  vi.stubGlobal('fetch', async () => new Response('', { status }))
  toast('')
  const reload = vi.spyOn(location, 'reload').mockReturnValue()
  await expect(loadPart(Promise.reject(new TypeError('Failed to fetch')))).rejects.toThrow('Failed to fetch')
  expect(reload).toBeCalledTimes(times)
  expect(notices.toast?.text).toBe(told)
})
