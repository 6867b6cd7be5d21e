import { beforeEach, expect, test, vi } from 'vitest'
import { store } from '@/app/store'
import { API } from '@/config/api'
import { HOST } from '@/config/host'
import { STORAGE } from '@/config/storage'
import { notices, toast } from '@/platform/notice'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import { server } from '../../../../tests/server'
import {
  doGoogleAuth,
  doWechatAuth,
  getCachedVideoUrl,
  getCacheFileName,
  getDeviceUrl,
  getDeviceWebUrl,
  getSocketUrl,
  loadAiLanguages,
  loadMatrixAccounts,
  mergeThirdProfile,
  saveToAlbum,
  saveVideoEdit,
  setPostProduct,
  unbindAccount,
} from '.'

beforeEach(() => {
  store.setLan('en')
  toast('')
})

test('a saved video comes back as it was sent, a failed check as its reply, a refusal only as a message', async () => {
  const callback = vi.fn()
  const fields = { id: 7, videoType: 1 }
  const save = (code: number) => {
    if (code) server.failNext(API.video.edit, { code })
    else server.failNext(API.video.edit, { data: 7 })
    return saveVideoEdit(fields, callback)
  }
  await save(0)
  expect(callback).toHaveBeenLastCalledWith(fields)
  await save(6053)
  expect(callback).toHaveBeenLastCalledWith(expect.objectContaining({ code: 6053 }))
  expect(notices.toast).toBeUndefined()
  expect(await save(500)).toBeUndefined()
  expect(callback).toHaveBeenCalledTimes(2)
  expect(notices.toast?.text).toMatch(/busy/)
})

test('lists reach their callers ready for use, an empty one for no data, none after a refusal', async () => {
  const path = API.video.text.language
  server.failNext(path, { data: [{ aiLanguageId: 153, languageName: 'English' }] })
  expect(await loadAiLanguages()).toEqual([
    { aiLanguageId: 153, languageName: 'English', value: 153, text: 'English' },
  ])
  server.failNext(path, { data: null })
  expect(await loadAiLanguages()).toEqual([])
  server.failNext(path, { code: 500 })
  expect(await loadAiLanguages()).toBeUndefined()
})

test('the accounts of a task come by platform or in one list', async () => {
  const groups = [
    { platform: 'tiktok', mixCutAccountList: [{ id: 1 }, { id: 2 }] },
    { platform: 'youtube', mixCutAccountList: [{ id: 3 }] },
  ]
  const path = API.video.matrix.chooseAccount(5)
  server.failNext(path, { data: groups })
  expect(await loadMatrixAccounts(5, false)).toEqual(groups)
  server.failNext(path, { data: groups })
  expect(await loadMatrixAccounts(5, true)).toEqual([{ id: 1 }, { id: 2 }, { id: 3 }])
})

test('a picked product joins the draft of the page that asked for it', () => {
  setStorageValue(STORAGE.post, { videoId: 3, productId: 1 })
  const callback = vi.fn()
  expect(setPostProduct(undefined, callback)).toBe(false)
  expect(notices.toast?.text).toBe('Add Fail')
  expect(callback).not.toHaveBeenCalled()
  const product = { productId: 9, title: 'Lamp' }
  setPostProduct(product, callback)
  expect(getStorageValue(STORAGE.post)).toEqual({ videoId: 3, productId: 9, selectProduct: product })
  expect(callback).toHaveBeenCalledOnce()
})

test('unsaved edits of a profile lie over the account of their platform', () => {
  const account = {
    id: 1,
    platform: 'tiktok',
    nickName: 'old',
    summary: 'old',
    ownerUrl: 'a',
    categoryOneId: 1,
  }
  expect(mergeThirdProfile({ ...account })).toEqual(account)
  setStorageValue(STORAGE.thirdProfile, {
    tiktok: { nickName: 'new', summary: '', ownerUrl: 'a', categoryOneId: 5 },
  })
  expect(mergeThirdProfile({ ...account })).toEqual({ ...account, nickName: 'new' })
  expect(mergeThirdProfile({ ...account, ownerUrl: 'b' })).toMatchObject({ ownerUrl: 'a', categoryOneId: 5 })
  expect(mergeThirdProfile({ ...account, platform: 'youtube' })).toMatchObject({ nickName: 'old' })
})

test('addresses of devices and sockets', () => {
  expect(getDeviceWebUrl({ ip: '10.0.0.7', webPort: 8010 })).toBe('http://10.0.0.7:8010')
  expect(getDeviceUrl({ ip: '10.0.0.7' })).toBe('http://10.0.0.7')
  expect([getDeviceUrl({}), getDeviceWebUrl('')]).toEqual(['', ''])
  expect(getSocketUrl(42, 12)).toBe('ws://localhost:8787/ai/videoPush/v1/42')
  expect(getSocketUrl(42, 1, 'L9')).toBe('ws://localhost:8787/live/v1/42/1/L9')
})

test('a provider that cannot sign in binds nothing', async () => {
  const callback = vi.fn()
  await doWechatAuth('bind', callback)
  expect(callback).not.toHaveBeenCalled()
  expect(notices.toast?.text).toMatch(/WeChat client/)
  await doGoogleAuth('bind', callback)
  expect(callback).toHaveBeenCalledExactlyOnceWith('fail')
})

test('a removed binding is confirmed', async () => {
  server.failNext(API.my.binding.delete, { data: null })
  const callback = vi.fn()
  await unbindAccount(1, callback)
  expect(notices.toast?.text).toBe('Unind successfully')
  expect(callback).toHaveBeenCalledExactlyOnceWith()
})

test('a remote file is downloaded before it is saved; a failed download is explained', async () => {
  const [done, onProgress, onFail] = [vi.fn(), vi.fn(), vi.fn()]
  const save = () => saveToAlbum(`${HOST.api}/clip.mp4`, done, 0, onProgress, onFail)
  server.failNext('/clip.mp4', { data: 'a video' })
  await save()
  expect(onProgress).toHaveBeenLastCalledWith(100)
  expect([done.mock.calls.length, onFail.mock.calls.length]).toEqual([1, 0])
  server.failNext('/clip.mp4', { status: 404 })
  await save()
  expect([done.mock.calls.length, onFail.mock.calls.length]).toEqual([1, 1])
  expect(notices.toast?.text).toBe('Saving failed, please try again!')
})

test('a copy is named by its address and keeps the extension', async () => {
  const name = await getCacheFileName('https://a.test/x/clip.mp4')
  expect(name).toMatch(/^[0-9a-f]{32}-clip\.mp4$/)
  expect(await getCacheFileName('https://a.test/y/clip.mp4')).not.toBe(name)
  expect(await getCachedVideoUrl('')).toBe('')
})
