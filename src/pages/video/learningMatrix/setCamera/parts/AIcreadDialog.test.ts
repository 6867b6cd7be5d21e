import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { beSignedIn, openPage, page, see, tap, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { server } from '@tests/server'
import AIcreadDialog from './AIcreadDialog.vue'

const onUpdateText = vi.fn()
const socket = API.video.learningMatrix.setCamera.AItext('1001')
const field = () => page().getByRole<HTMLTextAreaElement>('textbox')

beforeEach(async () => {
  beSignedIn()
  await openPage('pages/common/questons/index')
  mountIn(AIcreadDialog, { onUpdateText }).init('一盏灯')
  await see('AI创作提示')
})

it('has a text written the way the member chooses, anew if need be, and gives it back', async () => {
  const frames: string[] = []
  vi.spyOn(server, 'connect').mockImplementationOnce((path, peer) => {
    expect(path).toBe(socket)
    return { receive: (frame) => frames.push(frame) && peer.send('一盏'), leave: () => {} }
  })
  await userEvent.clear(field())
  await tap('仿写')
  await tap('开始生成')
  await waitFor(() => expect(field().value).toBe('一盏'))
  await tap('停止生成')
  expect(frames.map((frame) => JSON.parse(frame) as object)).toEqual([
    { prompt: '', generatorType: 3, appLanguageName: 'zh-CN', scene: 1, expertTime: 60 },
  ])

  await tap('重写')
  await userEvent.type(field(), '小夜灯')
  await tap('开始生成')
  await tap('就这样')
  expect(onUpdateText).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/小夜灯.*！$/s))
})

it('waits no longer for a text that the member has stopped', async () => {
  await tap('开始生成')
  await see('加载中')
  await userEvent.click(await see('停止生成'))
  await waitFor(() => expect(notices.loading).toBeUndefined())
  expect(page().queryByText('就这样')).toBeNull()
})
