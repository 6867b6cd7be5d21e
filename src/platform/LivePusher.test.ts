import { beforeEach, expect, it, vi } from 'vitest'
import { openPage } from '@tests/app'
import { plugInCamera } from '@tests/camera'
import { mountIn } from '@tests/component'
import LivePusher from './LivePusher.vue'

const played = vi.hoisted(() => ({ isPlayed: true }))
vi.mock('./development', () => played)

const URL = 'rtmp://192.168.1.9:1935/live/push/camera/prod'

beforeEach(() => void (played.isPlayed = true))

it('films from the preview on, with either camera', async () => {
  const camera = plugInCamera()
  await openPage('pages/common/questons/index')
  const pusher = mountIn(LivePusher, { url: URL })
  expect(camera.isOpen).toBe(false)
  // The page does not wait for the one before the other.
  await Promise.all([pusher.preview(), pusher.start()])
  expect(camera).toEqual({ isOpen: true, side: 'user' })
  await pusher.switchCamera()
  expect(camera).toEqual({ isOpen: true, side: 'environment' })
})

it('says why no picture goes out', async () => {
  await openPage('pages/common/questons/index')
  plugInCamera({ refused: true })
  await expect(mountIn(LivePusher, { url: URL }).start()).rejects.toEqual({
    errMsg: '权限已经被拒绝，请前往设置中开启',
  })
  plugInCamera()
  await expect(mountIn(LivePusher).start()).rejects.toHaveProperty('errMsg')
  played.isPlayed = false
  await expect(mountIn(LivePusher, { url: URL }).start()).rejects.toEqual({
    errMsg: '暂不支持用手机摄像头直播，请使用PC摄像头',
  })
})
