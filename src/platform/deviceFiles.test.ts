import { beforeEach, expect, it, vi } from 'vitest'

const request = vi.hoisted(() => vi.fn())
vi.mock('@capacitor/core', () => ({ CapacitorHttp: { request } }))

const DEVICE = 'http://192.168.1.7:8010'

beforeEach(() => {
  vi.resetModules()
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
})

it('gives a sound of a device an address that the phone app can play', async () => {
  const { deviceMedia } = await import('./deviceFiles')
  const { fileOf, isLocal, releaseFile } = await import('./files')
  const headers = { 'Content-type': 'audio/wav' }
  request.mockResolvedValueOnce({ status: 200, data: 'aGVsbG8=', headers })
  const path = (await deviceMedia(`${DEVICE}/audio/1.wav?t=17`))!
  expect(path).toMatch(/\/1\.wav$/)
  expect(await (await fileOf(path)).text()).toBe('hello')
  expect((await fileOf(path)).type).toBe('audio/wav')
  releaseFile(path)
  expect(isLocal(path)).toBe(false)

  request.mockResolvedValueOnce({ status: 404, data: 'none', headers: {} })
  expect(await deviceMedia(`${DEVICE}/audio/2.wav`)).toBeUndefined()
  for (const reason of ['The request timed out.', '请求超时。']) {
    request.mockRejectedValueOnce(new Error(reason))
    await expect(deviceMedia(`${DEVICE}/audio/3.wav`)).rejects.toEqual({ errMsg: 'request:fail timeout' })
  }
})

it('loads anew what a device may have made anew', async () => {
  const { fetchFromDevice } = await import('@/config/service/devices')
  request.mockResolvedValue({ status: 404, headers: {} })
  await fetchFromDevice(`${DEVICE}/wav/1.wav`)
  expect(request).toHaveBeenLastCalledWith(
    expect.objectContaining({ url: expect.stringMatching(/\/wav\/1\.wav\?t=\d+$/) as string }),
  )
})

it('sends a file with its form to a device, and tells the member when that has not taken it', async () => {
  const { uploadToDevice } = await import('@/config/service/devices')
  const { localFile } = await import('./files')
  const { notices } = await import('./notice')
  const file = localFile(new Blob(['hello'], { type: 'audio/wav' }), '我的 "声音".wav')
  const send = () =>
    uploadToDevice({ url: `${DEVICE}/voice/clone`, file, field: 'voice_file', form: [['name', '小满']] })

  request.mockResolvedValueOnce({ status: 200 })
  expect(await send()).toBe(true)
  expect(request).toHaveBeenLastCalledWith(
    expect.objectContaining({
      dataType: 'formData',
      data: [
        { key: 'name', value: '小满', type: 'string' },
        {
          key: 'voice_file',
          value: 'aGVsbG8=',
          type: 'base64File',
          fileName: '_______.wav',
          contentType: 'audio/wav',
        },
      ],
    }),
  )

  request.mockResolvedValueOnce({ status: 500 })
  expect(await send()).toBe(false)
  expect(notices.toast?.text).toBe('上传失败')
  request.mockRejectedValueOnce(new Error('No route to host'))
  expect(await send()).toBe(false)
  expect(notices.toast?.text).toBe('连接失败，请确保手机与设备在同一个网络中')
})
