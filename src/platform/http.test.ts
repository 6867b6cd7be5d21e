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

it.each([
  ['knows nothing of the phone app', { status: 403, headers: { Date: 'today' } }],
  ['admits the website alone', { status: 204, headers: { 'access-control-allow-origin': 'https://a.test' } }],
])('asks a server past the web view that %s', async (_, refusal) => {
  const { request } = await import('./http')
  shell.request.mockResolvedValueOnce(refusal)
  shell.request.mockResolvedValue({ status: 200, data: { code: 0 } })
  expect(await request(call)).toEqual({ status: 200, data: { code: 0 } })
  expect(await request(call)).toEqual({ status: 200, data: { code: 0 } })
  const asked = shell.request.mock.calls as [{ method: string; headers: object }][]
  expect(asked.map(([{ method }]) => method)).toEqual(['OPTIONS', 'POST', 'POST'])
  expect(asked[1]![0].headers).toEqual({ 'content-type': 'application/json', Authorization: 'mine' })
})

it.each([
  ['admits all', { status: 204, headers: { 'Access-Control-Allow-Origin': '*' } }],
  ['admits the phone app', { status: 204, headers: { 'access-control-allow-origin': location.origin } }],
  ['its gateway does not reach', { status: 502, headers: {} }],
  ['is silent', new Error('No route to host')],
])('sends nothing twice to a server that %s', async (_, answer) => {
  const { request } = await import('./http')
  if (answer instanceof Error) shell.request.mockRejectedValueOnce(answer)
  else shell.request.mockResolvedValueOnce(answer)
  await expect(request(call)).rejects.toEqual({ errMsg: 'request:fail statusCode:-1' })
  expect(shell.request).toBeCalledTimes(1)
})

it('gets no answer from an address that is none', async () => {
  const { request } = await import('./http')
  const asking = request({ url: 'http://192.168.1.300/device_id' })
  await expect(asking).rejects.toEqual({ errMsg: 'request:fail statusCode:-1' })
})
