import { afterEach, expect, test, vi } from 'vitest'

const media = vi.hoisted(() => ({ saveVideo: vi.fn(), savePhoto: vi.fn() }))
vi.mock('@capacitor-community/media', () => ({ Media: media }))
vi.hoisted(() => vi.stubGlobal('Capacitor', { isNativePlatform: () => true }))

import { localFile } from '@/platform/files'
import { notices } from '@/platform/notice'
import { saveToAlbum } from './album'

afterEach(() => vi.clearAllMocks())

test.each([
  ['clip.MP4', media.saveVideo],
  ['clip.mov', media.saveVideo],
  ['clip.mp4.jpg', media.savePhoto],
  ['picture', media.savePhoto],
])('%s is saved as what it is', async (name, save) => {
  const done = vi.fn()
  await saveToAlbum(localFile(new Blob(['x']), name), done)
  expect(save).toHaveBeenCalledOnce()
  expect(done).toHaveBeenCalledExactlyOnceWith()
})

test('a refused permission is explained and ends the save', async () => {
  media.savePhoto.mockRejectedValue({ code: 'accessDenied' })
  const [done, onFail] = [vi.fn(), vi.fn()]
  await saveToAlbum(localFile(new Blob(['x']), 'a.png'), done, 0, undefined, onFail)
  expect(notices.toast?.text).toBe('权限已经被拒绝，请前往设置中开启')
  expect([done.mock.calls.length, onFail.mock.calls.length]).toEqual([0, 1])
})
