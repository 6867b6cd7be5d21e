import { expect, it, vi } from 'vitest'
import { server, setOffline } from '@tests/server'
import { fileOf, localFile } from './files'
import { download, upload } from './transfer'

const answer = (respond: (request: Request, init?: RequestInit) => Response | Promise<Response>) =>
  vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(async (input, init) => respond(new Request(input, init), init))

it('sends the form fields in their order and the file last, and tells how much is gone', async () => {
  const sent: [string, string][] = []
  const percents: number[] = []
  vi.spyOn(server, 'fetch').mockImplementation(async (request) => {
    for (const [name, value] of await request.formData()) {
      sent.push([name, typeof value === 'string' ? value : `${value.name}: ${await value.text()}`])
    }
    return new Response('not stored', { status: 403 })
  })
  const reply = await upload({
    url: 'https://store.test/',
    file: localFile(new File(['abc'], 'a.png'), 'a.png'),
    field: 'file',
    form: [
      ['policy', 'p'],
      ['key', 'k'],
    ],
    onProgress: (percent) => percents.push(percent),
  })
  expect(sent).toEqual([
    ['policy', 'p'],
    ['key', 'k'],
    ['file', 'a.png: abc'],
  ])
  expect(reply).toEqual({ status: 403, text: 'not stored' })
  expect(percents).toEqual([25, 50, 75, 99])
})

it('downloads into a local file and reports whole percentages up to 100', async () => {
  const chunks = ['abc', 'def', 'g'].map((text) => new TextEncoder().encode(text))
  answer((_, init) => {
    // As a browser that has shown the file, which the store then gave to no page.
    if (init?.cache !== 'no-cache') throw new TypeError('Failed to fetch')
    const body = new ReadableStream({
      pull: (stream) => (chunks.length ? stream.enqueue(chunks.shift()) : stream.close()),
    })
    return new Response(body, { headers: { 'content-length': '7' } })
  })
  const percents: number[] = []
  const { ok, path } = await download({
    url: 'https://media.test/v/film.mp4?x=1',
    onProgress: (percent) => percents.push(percent),
  })
  expect(ok).toBe(true)
  expect(path).toMatch(/\/film\.mp4$/)
  expect(await (await fileOf(path)).text()).toBe('abcdefg')
  expect(percents).toEqual([42, 85, 99, 100])
})

it('gives up an upload of which nothing moves for a minute', async () => {
  vi.useFakeTimers()
  server.failNext('/', 'silence')
  const settled = vi.fn()
  const file = localFile(new Blob(['abc']), 'a.png')
  upload({ url: `${server.world.base}/`, file, field: 'file', form: [] }).catch(settled)
  await vi.advanceTimersByTimeAsync(59_000)
  expect(settled).not.toBeCalled()
  await vi.advanceTimersByTimeAsync(2000)
  expect(settled).toBeCalledWith({ errMsg: 'request:fail timeout' })
})

it('sends anew what broke off while the app was in the background, once it is back', async () => {
  vi.useFakeTimers()
  const setHidden = (hidden: boolean) => {
    vi.spyOn(document, 'hidden', 'get').mockReturnValue(hidden)
    document.dispatchEvent(new Event('visibilitychange'))
  }
  const settled = vi.fn()
  server.failNext('/', 'silence')
  const file = localFile(new Blob(['abc']), 'a.png')
  void upload({ url: `${server.world.base}/`, file, field: 'file', form: [] }).then(settled, settled)
  await vi.advanceTimersByTimeAsync(50_000)
  setHidden(true)
  await vi.advanceTimersByTimeAsync(600_000)
  expect(settled).not.toBeCalled()
  // The phone has dropped the connection.
  setHidden(false)
  const received = vi.spyOn(server, 'fetch')
  await vi.advanceTimersByTimeAsync(61_000)
  expect(received).toBeCalledTimes(1)
  expect(settled).toBeCalledWith(expect.objectContaining({ status: expect.any(Number) as number }))
})

it('gives up a download that stays silent for a minute, however long it has run', async () => {
  vi.useFakeTimers()
  vi.spyOn(globalThis, 'fetch').mockImplementation((_, init) => {
    const body = new ReadableStream({
      start(stream) {
        const send = () => stream.enqueue(new Uint8Array(1))
        setTimeout(send, 50_000)
        setTimeout(send, 100_000)
        init?.signal?.addEventListener('abort', () => stream.error(init.signal?.reason))
      },
    })
    return Promise.resolve(new Response(body))
  })
  const settled = vi.fn()
  download({ url: 'https://media.test/film.mp4' }).catch(settled)
  await vi.advanceTimersByTimeAsync(159_000)
  expect(settled).not.toBeCalled()
  await vi.advanceTimersByTimeAsync(2000)
  expect(settled).toBeCalledWith({ errMsg: 'request:fail timeout' })
})

it('reports a failed connection as such', async () => {
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'))
  const failure = { errMsg: 'request:fail statusCode:-1' }
  await expect(download({ url: 'https://media.test/film.mp4' })).rejects.toEqual(failure)
  const file = localFile(new Blob(['abc']), 'a.png')
  setOffline(true)
  await expect(upload({ url: 'https://store.test/', file, field: 'file', form: [] })).rejects.toEqual(failure)
  await expect(upload({ url: '/form', file, field: 'file', form: [] })).rejects.toEqual(failure)
})
