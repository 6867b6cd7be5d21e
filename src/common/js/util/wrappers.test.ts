import { beforeEach, expect, test, vi } from 'vitest'
import { store } from '@/app/store'
import { API } from '@/config/api'
import { HOST } from '@/config/host'
import { STORAGE } from '@/config/storage'
import { notices, toast } from '@/platform/notice'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import { server } from '@tests/server'
import {
  doGoogleAuth,
  doWechatAuth,
  getCachedVideoUrl,
  getCacheFileName,
  getDeviceUrl,
  getDeviceWebUrl,
  getSocketUrl,
  loadPlatformList,
  saveToAlbum,
  saveVideoEdit,
  setPostProduct,
  SocketKind,
  unbindAccount,
} from '.'

beforeEach(() => {
  store.setLan('en')
  toast('')
})

test('a saved video and a failed check come back as their replies, a refusal only as a message', async () => {
  const save = (code: number) => {
    if (code) server.failNext(API.video.edit, { code })
    else server.failNext(API.video.edit, { data: 7 })
    return saveVideoEdit({ id: 7, videoType: 1 })
  }
  expect((await save(0))?.code).toBe(0)
  expect((await save(6053))?.code).toBe(6053)
  expect(notices.toast).toBeUndefined()
  expect(await save(500)).toBeUndefined()
  expect(notices.toast?.text).toMatch(/busy/)
})

test('lists reach their callers ready for use, an empty one for no data, none after a refusal', async () => {
  const path = API.send.platformList
  server.failNext(path, { data: [{ dictLabel: 'X', dictValue: 'x' }] })
  expect(await loadPlatformList()).toEqual([{ dictLabel: 'X', dictValue: 'x' }])
  server.failNext(path, { data: null })
  expect(await loadPlatformList()).toEqual([])
  server.failNext(path, { code: 500 })
  expect(await loadPlatformList()).toBeUndefined()
})

test('a picked product joins the draft of the page that asked for it', () => {
  setStorageValue(STORAGE.post, { videoId: 3, productId: 1 })
  expect(setPostProduct(undefined)).toBe(false)
  expect(notices.toast?.text).toBe('Add Fail')
  const product = { productId: 9, title: 'Lamp' }
  expect(setPostProduct(product)).toBe(true)
  expect(getStorageValue(STORAGE.post)).toEqual({ videoId: 3, productId: 9, selectProduct: product })
})

test('addresses of devices and sockets', () => {
  expect(getDeviceWebUrl({ ip: '10.0.0.7', webPort: 8010 })).toBe('http://10.0.0.7:8010')
  expect(getDeviceWebUrl({ ip: '10.0.0.7' })).toBe('http://10.0.0.7')
  expect(getDeviceUrl({ ip: '10.0.0.7', port: 5000 })).toBe('http://10.0.0.7:5000')
  expect([getDeviceUrl({}), getDeviceUrl(''), getDeviceWebUrl('')]).toEqual(['', '', ''])
  expect(getSocketUrl(42, SocketKind.description)).toBe('ws://localhost:8787/ai/videoPush/v1/42')
  expect(getSocketUrl(42, 1, 'L9')).toBe('ws://localhost:8787/live/v1/42/1/L9')
})

test('commands go to the PC itself, not to the AI live server of an older record', () => {
  const bound = { liveIpAddr: '10.0.0.7', livePcPort: 5000, ip: '10.0.0.8' }
  expect(getDeviceUrl(bound)).toBe('http://10.0.0.7:5000')
  expect(getDeviceUrl({ ...bound, liveIpAddr: '', livePcPort: undefined })).toBe('')
})

test('a provider that cannot sign in names nobody', async () => {
  expect(await doWechatAuth()).toBeUndefined()
  expect(notices.toast?.text).toMatch(/WeChat client/)
  expect(await doGoogleAuth()).toBeUndefined()
})

test('a removed binding is confirmed', async () => {
  server.failNext(API.my.binding.delete, { data: null })
  expect(await unbindAccount(1)).toBe(true)
  expect(notices.toast?.text).toBe('Unind successfully')
})

test('a remote file is downloaded before it is saved; a failed download is explained', async () => {
  const onProgress = vi.fn()
  const save = () => saveToAlbum(`${HOST.api}/clip.mp4`, { onProgress })
  server.failNext('/clip.mp4', { data: 'a video' })
  expect(await save()).toBe(true)
  expect(onProgress).toHaveBeenLastCalledWith(100)
  server.failNext('/clip.mp4', { status: 404 })
  expect(await save()).toBe(false)
  expect(notices.toast?.text).toBe('Saving failed, please try again!')
})

test('a copy is named by its address and keeps the extension', async () => {
  const name = getCacheFileName('https://a.test/x/clip.mp4')
  expect(name).toMatch(/^[0-9a-f]{32}-clip\.mp4$/)
  expect(getCacheFileName('https://a.test/y/clip.mp4')).not.toBe(name)
  expect(await getCachedVideoUrl('')).toBe('')
})
