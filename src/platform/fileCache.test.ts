import { beforeEach, expect, it, vi } from 'vitest'
import { Caches } from '@tests/caches'

beforeEach(() => {
  localStorage.clear()
  vi.resetModules()
  vi.useFakeTimers()
  vi.stubGlobal('caches', new Caches())
})

const VIDEO = 'https://media.test/film.mp4?x=1'
const NAME = '0123-film.mp4?x=1'

it('answers with the remote address until a copy lies there, then with the copy', async () => {
  const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('film'))
  const { FileCache } = await import('./fileCache')
  const cache = new FileCache()
  expect(await cache.checkFileToGetUrl(VIDEO, NAME)).toBe(VIDEO)
  expect(await cache.checkFileToGetUrl(VIDEO, NAME)).toBe(VIDEO)
  await vi.runAllTimersAsync()
  expect(fetched).toBeCalledTimes(1)

  const copy = await cache.checkFileToGetUrl(VIDEO, NAME)
  expect(copy).toMatch(/^blob:.*\/0123-film\.mp4$/)
  const { fileOf, isLocal } = await import('./files')
  expect(await (await fileOf(copy)).text()).toBe('film')
  // Shown twice, it stays until nobody shows it.
  expect(await Promise.all([1, 2].map(() => cache.checkFileToGetUrl(VIDEO, NAME)))).toEqual([copy, copy])
  const inMemory = [1, 2, 3].map(() => (cache.release(copy), isLocal(copy)))
  expect(inMemory).toEqual([true, true, false])

  const pageOwn = new FileCache()
  expect(await pageOwn.getFolderSize('video')).toBe(4)
  expect(await pageOwn.getFolderSize('image')).toBe(0)
  expect(await pageOwn.getFolderSize('', '_doc', ['video', 'image'])).toBe(0)
  expect(await pageOwn.clearDirectory('video')).toBe(true)
  expect(await pageOwn.getFolderSize('video')).toBe(0)
  expect(await cache.checkFileToGetUrl(VIDEO, NAME)).toBe(VIDEO)
})

it('leaves the line to a video for as long as it plays', async () => {
  const fetched = vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('film'))
  const video = document.body.appendChild(document.createElement('video'))
  const isPaused = vi.spyOn(video, 'paused', 'get').mockReturnValue(false)
  const { FileCache } = await import('./fileCache')
  await new FileCache().checkFileToGetUrl(VIDEO, NAME)
  await vi.advanceTimersByTimeAsync(9000)
  expect(fetched).not.toBeCalled()
  isPaused.mockReturnValue(true)
  await vi.advanceTimersByTimeAsync(1000)
  expect(fetched).toBeCalledTimes(1)
  video.remove()
})

const LIMIT = 700 * 1024 ** 2

it.each([
  { phone: 'that tells its room', usages: [300, 100], sizes: [1000, 700, 900] },
  { phone: 'that tells nothing', usages: undefined, sizes: [LIMIT, LIMIT - 4, LIMIT] },
])('knows the room at once on a phone $phone, and after clearing', async ({ usages, sizes }) => {
  const estimate = usages && (() => Promise.resolve({ quota: 1000, usage: usages.shift() }))
  vi.stubGlobal('navigator', { userAgent: '', storage: { estimate } })
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response('film'))
  const earlierRun = await import('./fileCache')
  await new earlierRun.FileCache().checkFileToGetUrl(VIDEO, NAME)
  await vi.runAllTimersAsync()

  vi.resetModules()
  const { FileCache } = await import('./fileCache')
  const cache = new FileCache()
  const [size, free] = [cache.getFileSystemSize(), cache.getFileSystemFreeSize()]
  await cache.clearDirectory('video')
  expect([size, free, cache.getFileSystemFreeSize()]).toEqual(sizes)
})

it('looks at all copies only when they take too much room, and makes some for the next', async () => {
  const size = 30 * 1024 ** 2
  const caches = new Caches()
  vi.stubGlobal('caches', caches)
  const films = await caches.open('video')
  const listed = vi.spyOn(films, 'keys')
  const film = Object.defineProperty(new Blob(['film']), 'size', { value: size })
  vi.spyOn(globalThis, 'fetch').mockResolvedValue({ ok: true, blob: async () => film } as Response)
  const { FileCache } = await import('./fileCache')
  const copy = async (count: number) => {
    listed.mockClear()
    for (let i = 0; i < count; i++)
      await new FileCache().checkFileToGetUrl(VIDEO, `${crypto.randomUUID()}.mp4`)
    await vi.runAllTimersAsync()
    return [listed.mock.calls.length, (await films.keys()).length]
  }
  expect(await copy(16)).toEqual([1, 16])
  expect(await copy(1)).toEqual([1, 13])
  expect(await copy(3)).toEqual([0, 16])
})

it('keeps answering with the remote address of a host that allows no copies', async () => {
  vi.spyOn(console, 'debug').mockReturnValue()
  vi.spyOn(globalThis, 'fetch').mockRejectedValue(new TypeError('Failed to fetch'))
  const { FileCache } = await import('./fileCache')
  const cache = new FileCache()
  await cache.checkFileToGetUrl(VIDEO, NAME)
  await vi.runAllTimersAsync()
  expect(await cache.checkFileToGetUrl(VIDEO, NAME)).toBe(VIDEO)
})

it('writes sizes with a unit', async () => {
  const { FileCache } = await import('./fileCache')
  const sizes = [0, 1023, 1024, 1536, 5 * 1024 ** 2, 3 * 1024 ** 4]
  expect(sizes.map((size) => new FileCache().formatBytes(size))).toEqual([
    '0 B',
    '1023 B',
    '1 KB',
    '1.5 KB',
    '5 MB',
    '3072 GB',
  ])
})
