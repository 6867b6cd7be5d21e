import { beforeEach, expect, it, vi } from 'vitest'
import { setOffline } from '@tests/server'

const shell = vi.hoisted(() => ({ request: vi.fn() }))
vi.mock('@capacitor/core', () => ({ CapacitorHttp: shell }))

const call = {
  url: 'https://api.test/shops',
  method: 'POST',
  headers: { Authorization: 'mine' },
  json: {},
} as const

beforeEach(() => {
  vi.resetModules()
  shell.request.mockReset()
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  // To a page a server that does not admit it looks the same.
  setOffline(true)
})

it('asks a server past the web view that knows nothing of the phone app', async () => {
  const { request } = await import('./http')
  shell.request.mockResolvedValueOnce({ status: 403, headers: { Date: 'today' } })
  shell.request.mockResolvedValue({ status: 200, data: { code: 0 } })
  expect(await request(call)).toEqual({ status: 200, data: { code: 0 } })
  expect(await request(call)).toEqual({ status: 200, data: { code: 0 } })
  const asked = shell.request.mock.calls as [{ method: string; headers: object }][]
  expect(asked.map(([{ method }]) => method)).toEqual(['OPTIONS', 'POST', 'POST'])
  expect(asked[1]![0].headers).toEqual({ 'content-type': 'application/json', Authorization: 'mine' })
})

it('sends nothing twice to a server that admits the phone app, and has only not answered', async () => {
  const { request } = await import('./http')
  shell.request.mockResolvedValueOnce({ status: 204, headers: { 'Access-Control-Allow-Origin': '*' } })
  await expect(request(call)).rejects.toEqual({ errMsg: 'request:fail statusCode:-1' })
  shell.request.mockRejectedValueOnce(new Error('No route to host'))
  await expect(request(call)).rejects.toEqual({ errMsg: 'request:fail statusCode:-1' })
  expect(shell.request).toBeCalledTimes(2)
})
