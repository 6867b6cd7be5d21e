import { beforeEach, expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { setOffline } from '@tests/server'

const shell = vi.hoisted(() => ({ request: vi.fn() }))
vi.mock('@capacitor/core', () => ({
  // An iPhone copies what it is asked.
  CapacitorHttp: {
    request: async (options: object): Promise<unknown> => shell.request(structuredClone(options)),
  },
}))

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

it('sends a live device what a page has made', async () => {
  const { deviceRequest } = await import('./http')
  shell.request.mockResolvedValueOnce({ status: 200, data: '{"code":1}' })
  const json = reactive({ layers: [{ x: 3 }] })
  expect(await deviceRequest({ url: 'http://192.168.1.7:5000/init_layer', method: 'POST', json })).toEqual({
    status: 200,
    data: { code: 1 },
  })
  expect(shell.request).toHaveBeenLastCalledWith(expect.objectContaining({ data: '{"layers":[{"x":3}]}' }))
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
