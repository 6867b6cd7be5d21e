import { within } from '@testing-library/dom'
import { beforeEach, expect, it, vi } from 'vitest'
import { aiServerFile } from '@/components/live/aiServer'
import { API } from '@/config/api'
import { beSignedIn, fill, openPage, page, see, tap, toastText, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { aiServer, bindLiveDevices } from '@tests/liveDevices'
import { plugInMicrophone } from '@tests/microphone'
import { demo, server } from '@tests/server'
import { hearSounds } from '@tests/sound'
import { products } from '@dev-server/seed/products'
import TextSceneTimbre from './TextSceneTimbre.vue'

const { device } = API.live

beforeEach(async () => {
  await openPage('pages/common/questons/index')
  beSignedIn()
  bindLiveDevices()
})

it.each([
  ['http://10.0.0.9:9000/files/wav/a.wav', 'http://ai.test:8010/wav/a.wav'],
  ['/wav/a.wav', 'http://ai.test:8010/wav/a.wav'],
  ['/samples/a.wav', 'http://ai.test:8010/samples/a.wav'],
  ['@router.test/restart', 'http://ai.test:8010/@router.test/restart'],
])('a sample that the server names %s is heard at %s', (url, address) => {
  expect(aiServerFile(url, '/wav/')).toBe(address)
})

it('lets the member hear a voice and take it, and remembers it for a scene that has none', async () => {
  const heard = hearSounds()
  const onCbConfirm = vi.fn()
  const picker = mountIn(TextSceneTimbre, { onCbConfirm })
  picker.init({})
  await tap('确认')
  expect(toastText()).toBe('请先选择您的音色')
  server.failNext(device.voiceList, { code: 1 })
  await tap('系统音色')
  await tap('重试')
  await tap('Henry')
  await tap('试听')
  await waitFor(() => expect(heard()).toHaveLength(1))
  await tap('确认')
  expect(onCbConfirm).toHaveBeenCalledWith('Henry')
  expect(heard()).toEqual([])

  picker.init({})
  await tap('确认')
  expect(onCbConfirm).toHaveBeenCalledTimes(2)
})

it('shows the voices that the server has by now, each time a tab is opened', async () => {
  mountIn(TextSceneTimbre).init({})
  await tap('自定义')
  await page().findByLabelText('添加')
  await tap('最近')
  aiServer().clonedVoices.set('小满', new File([], '小满.wav'))
  await tap('自定义')
  await see('小满')
})

it('gives the server a recorded voice, which neither a look aside nor a refusal loses', async () => {
  plugInMicrophone()
  Object.assign(demo().detail, { authImg: 'https://x/face.png', verifyVideoUrl: 'https://x/face.mp4' })
  mountIn(TextSceneTimbre).init({ productId: products[0]!.id })
  await tap('自定义')
  const openRecorder = () => waitFor(() => page().getByLabelText('添加').click())
  await openRecorder()
  const drawer = await waitFor(() => page().getByRole('dialog', { name: '录制音频' }))
  await waitFor(() => within(drawer).getAllByLabelText('播放')[0]!.click())
  const video = await waitFor(() => drawer.querySelector('video') ?? expect.fail('nothing plays'))
  video.dispatchEvent(new Event('ended'))
  await waitFor(() => expect(drawer.querySelector('video')).toBeNull())
  const button = async (hint: string) => (await see(hint)).previousElementSibling as HTMLElement
  ;(await button('点击开始录制')).click()
  ;(await button('点击结束录制')).click()
  await see('下一步')
  within(drawer).getByLabelText('返回').click()
  await openRecorder()
  await tap('下一步')
  await fill('请输入名字', '小满')
  server.failNext(device.voiceClone, { status: 500 })
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('上传失败'))
  await tap('确定')
  await see('小满')
  expect([...aiServer().clonedVoices.keys()]).toEqual(['小满'])
})
