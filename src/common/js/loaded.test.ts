import { expect, it, vi } from 'vitest'
import { setLanguage } from '@/app/store'
import { SERVICE } from '@/config/service'
import { failureText, useLoaded } from './loaded'

/** A server with one name, whose saves are answered when the test says so. */
function serverWithName() {
  let name = 'old'
  let answer = () => {}
  const asked: string[] = []
  globalThis.fetch = async (_, init) => {
    asked.push(init?.method ?? 'GET')
    if (init?.method === 'POST')
      await new Promise<void>((resolve) => {
        answer = () => {
          name = 'new'
          resolve()
        }
      })
    return Response.json({ code: 0, data: name })
  }
  return { asked, answer: () => answer() }
}

const load = () => useLoaded('', (options) => SERVICE.GETREQUEST<string>('/name', {}, options))

it('loads what a save under way has changed, not what was there before', async () => {
  const server = serverWithName()
  const name = load()
  const saving = SERVICE.POSTREQUEST('/name')
  const loading = name.load()
  expect(server.asked).toEqual(['POST'])
  server.answer()
  await Promise.all([saving, loading])
  expect(name.data).toBe('new')
})

it('has something made once, whatever is being saved meanwhile', async () => {
  const server = serverWithName()
  const made = useLoaded('', (options) => SERVICE.GETREQUEST<string>('/name', {}, options), { makes: true })
  vi.useFakeTimers()
  void SERVICE.POSTREQUEST('/name')
  void made.load()
  await vi.advanceTimersByTimeAsync(2000)
  server.answer()
  await vi.advanceTimersByTimeAsync(0)
  expect(server.asked).toEqual(['POST', 'GET'])
})

it('shows what there is while a save takes long, and the new state when it has been answered', async () => {
  vi.useFakeTimers()
  const server = serverWithName()
  const name = load()
  void SERVICE.POSTREQUEST('/name')
  void name.load()
  await vi.advanceTimersByTimeAsync(2000)
  expect(name.data).toBe('old')
  server.answer()
  await vi.advanceTimersByTimeAsync(0)
  expect(name.data).toBe('new')
})

it('shows nothing of what was deleted elsewhere, and what there is where the server only refuses', async () => {
  const name = load()
  const told = async (reply: object) => {
    globalThis.fetch = () => Promise.resolve(Response.json(reply))
    await name.load()
    return name.data
  }
  expect(await told({ code: 0, data: 'lamp' })).toBe('lamp')
  expect(await told({ code: 500, msg: '服务器繁忙' })).toBe('lamp')
  expect(await told({ code: 500, msg: '视频不存在' })).toBeUndefined()
})

it('tells an ended session from a missing network', async () => {
  vi.useFakeTimers()
  setLanguage('zh-CN')
  const name = load()
  globalThis.fetch = () => Promise.reject(new TypeError())
  await name.load()
  expect(failureText(name.failure!)).toMatch(/^网络连接失败/)
  globalThis.fetch = () => Promise.resolve(Response.json({ code: 401 }))
  await name.load()
  expect(failureText(name.failure!)).toBe('请重新登录')
})
