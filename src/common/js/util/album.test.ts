import { expect, test, vi } from 'vitest'

const media = vi.hoisted(() => ({ saveVideo: vi.fn(), savePhoto: vi.fn() }))
vi.mock('@capacitor-community/media', () => ({ Media: media }))
vi.hoisted(() => vi.stubGlobal('Capacitor', { isNativePlatform: () => true }))

const album = vi.hoisted(() => ({ checkPermissions: vi.fn(), requestPermissions: vi.fn(), save: vi.fn() }))
vi.mock('@/platform/androidAlbum', () => ({ Album: album }))

/** The phone's files with their sizes, the oldest first, and the downloads that it has begun. */
const phone = vi.hoisted(() => {
  const files = new Map<string, number>()
  const begun: { url: string; finish: (size?: number) => void; breakOff: () => void }[] = []
  const listeners = new Set<(progress: object) => void>()
  const uriOf = ({ path }: { path: string }) => ({ uri: `file:///cache/${path}` })
  const plugin = {
    rmdir: async () => {},
    mkdir: async () => {},
    getUri: async (file: { path: string }) => uriOf(file),
    stat: async (file: { path: string }) =>
      files.has(file.path) ? uriOf(file) : Promise.reject(new Error()),
    readdir: async ({ path: folder }: { path: string }) => {
      const inside = [...files].filter(([path]) => path.startsWith(`${folder}/`))
      return {
        files: inside.map(([path, size], mtime) => ({ name: path.slice(folder.length + 1), size, mtime })),
      }
    },
    rename: async ({ from, to }: { from: string; to: string }) => {
      files.set(to, files.get(from) ?? 0)
      files.delete(from)
    },
    deleteFile: async ({ path }: { path: string }) =>
      files.delete(path) ? undefined : Promise.reject(new Error()),
    writeFile: async ({ path }: { path: string }) => void files.set(path, 1),
    downloadFile: ({ url, path }: { url: string; path: string }) =>
      new Promise<void>((resolve, reject) => {
        const write = (size = 1) => files.set(path, size)
        const breakOff = () => {
          write()
          reject(new Error('Error downloading file: unexpected end of stream'))
        }
        begun.push({ url, finish: (size) => resolve(void write(size)), breakOff })
      }),
    addListener: async (_: string, listener: (progress: object) => void) => {
      listeners.add(listener)
      return { remove: async () => void listeners.delete(listener) }
    },
  }
  return {
    files,
    begun,
    plugin,
    tell: (progress: object) => listeners.forEach((listener) => listener(progress)),
  }
})
vi.mock('@capacitor/filesystem', () => ({ Directory: {}, Filesystem: phone.plugin }))

import { localFile } from '@/platform/files'
import { notices } from '@/platform/notice'
import { saveToAlbum } from './album'
import { getCachedImageUrl, getCachedVideoUrl } from './mediaCache'

test.each([
  ['clip.MP4', media.saveVideo],
  ['clip.mov', media.saveVideo],
  ['clip.mp4.jpg', media.savePhoto],
  ['picture', media.savePhoto],
])('%s is saved as what it is', async (name, save) => {
  expect(await saveToAlbum(localFile(new Blob(['x']), name))).toBe(true)
  expect(save).toHaveBeenCalledOnce()
})

test('a refused permission is explained and ends the save', async () => {
  media.savePhoto.mockRejectedValue({ code: 'accessDenied' })
  expect(await saveToAlbum(localFile(new Blob(['x']), 'a.png'))).toBe(false)
  expect(notices.toast?.text).toBe('权限已经被拒绝，请前往设置中开启')
})

test.each([
  ['while its copy is fetched', 2000],
  ['before its copy is fetched', 0],
])('a video that is saved %s is loaded once', async (_, afterOpening) => {
  vi.useFakeTimers()
  // Both have to make room for it.
  phone.files.set('media/video/old.mp4', 501 * 1024 ** 2)
  const url = `https://media.test/${afterOpening}/clip.mp4`
  expect(await getCachedVideoUrl(url)).toBe(url)
  await vi.advanceTimersByTimeAsync(afterOpening)
  const percents: number[] = []
  const saving = saveToAlbum(url, { onProgress: (percent) => percents.push(percent) })
  await vi.advanceTimersByTimeAsync(5000)
  phone.tell({ url, bytes: 42, contentLength: 100 })
  phone.begun.find((one) => one.url === url)?.finish()
  await vi.advanceTimersByTimeAsync(5000)

  expect(await saving).toBe(true)
  expect(percents).toEqual([42])
  expect(media.saveVideo).toBeCalledWith({ path: expect.stringMatching(/\/video\/\w+-clip\.mp4$/) })
  expect(phone.begun.filter((one) => one.url === url)).toHaveLength(1)
})

test('a video larger than the room for all copies is loaded once', async () => {
  const url = 'https://media.test/long.mp4'
  const saving = saveToAlbum(url)
  const download = await vi.waitUntil(() => phone.begun.find((one) => one.url === url))
  download.finish(501 * 1024 ** 2)
  expect(await saving).toBe(true)
  expect(phone.begun.filter((one) => one.url === url)).toHaveLength(1)
})

test('a download that breaks off leaves nothing on the phone', async () => {
  const before = [...phone.files.keys()]
  const saving = saveToAlbum('https://media.test/broken.mp4')
  const download = await vi.waitUntil(() => phone.begun.find(({ url }) => url.includes('broken')))
  download.breakOff()
  expect(await saving).toBe(false)
  expect([...phone.files.keys()]).toEqual(before)
})

test.each([
  ['is not asked where none is needed', 'granted', undefined, true],
  ['is asked first up to Android 9', 'prompt', 'granted', true],
  ['can refuse', 'prompt', 'denied', false],
])('the member of an Android phone %s', async (_, before, answer, isSaved) => {
  vi.spyOn(navigator, 'userAgent', 'get').mockReturnValue('Android')
  album.checkPermissions.mockResolvedValue({ album: before })
  album.requestPermissions.mockResolvedValue({ album: answer })
  expect(await saveToAlbum('https://localhost/_capacitor_file_/cache/a.mp4')).toBe(isSaved)
  expect(album.requestPermissions).toBeCalledTimes(answer ? 1 : 0)
  expect(album.save.mock.calls).toEqual(isSaved ? [[{ path: 'file:///cache/a.mp4', kind: 'video' }]] : [])
})

test.each([
  ['is taken from the web view', () => Promise.resolve(new Response('lamp')), 0],
  ['is loaded past the web view where its host is closed to it', () => Promise.reject(new TypeError()), 1],
])('the copy of a picture %s', async (_, answer, downloads) => {
  vi.useFakeTimers()
  vi.spyOn(globalThis, 'fetch').mockImplementation(answer)
  const url = `https://media.test/${downloads}/lamp.webp`
  expect(await getCachedImageUrl(url)).toBe(url)
  await vi.advanceTimersByTimeAsync(2000)
  const begun = phone.begun.filter((one) => one.url === url)
  begun.forEach(({ finish }) => finish())
  await vi.advanceTimersByTimeAsync(2000)
  expect(begun).toHaveLength(downloads)
  expect(await getCachedImageUrl(url)).toMatch(/\/image\/\w+-lamp\.webp$/)
})
