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
  expect(await saveToAlbum(localFile(new Blob(['x']), name))).toBe(true)
  expect(save).toHaveBeenCalledOnce()
})

test('a refused permission is explained and ends the save', async () => {
  media.savePhoto.mockRejectedValue({ code: 'accessDenied' })
  expect(await saveToAlbum(localFile(new Blob(['x']), 'a.png'))).toBe(false)
  expect(notices.toast?.text).toBe('权限已经被拒绝，请前往设置中开启')
})
