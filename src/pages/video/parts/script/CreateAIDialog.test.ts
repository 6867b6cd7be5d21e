import userEvent from '@testing-library/user-event'
import { beforeEach, expect, test, vi } from 'vitest'
import { API } from '@/config/api'
import { beSignedIn, openPage, page, see, tap, toastText, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { server, setOffline } from '@tests/server'
import CreateAIDialog from './CreateAIDialog.vue'

const onSuccThat = vi.fn()
const socket = API.video.text.aiTextSK('1001')
const field = () => page().getByRole<HTMLTextAreaElement>('textbox')

async function openDialog(prompt: string) {
  const dialog = mountIn(CreateAIDialog, { languageId: '153', onSuccThat })
  dialog.init(prompt)
  await see('AI创作提示')
  return dialog
}

beforeEach(async () => {
  await openPage('pages/common/questons/index')
  beSignedIn()
})

test('a script is written, written anew, changed and accepted', async () => {
  const frames: string[] = []
  vi.spyOn(server, 'connect').mockImplementationOnce((path, peer) => {
    expect(path).toBe(socket)
    return { receive: (frame) => frames.push(frame) && peer.send('一盏'), leave: () => {} }
  })
  const dialog = await openDialog('一盏灯')
  await userEvent.type(field(), '，五十字')
  await tap('立即生成')
  await tap('停止生成')
  expect(frames).toEqual([
    '{"amount":1,"languageId":153,"prompt":"一盏灯，五十字","flag":"open","templateId":5}',
  ])
  expect(field().value).toBe('一盏')
  await tap('重新生成')
  await waitFor(() => expect(field().value).toMatch(/^一盏灯，五十字\n.*take it home!$/s))
  await userEvent.type(field(), '～')
  await tap('就这样')
  expect(onSuccThat).toHaveBeenCalledExactlyOnceWith(expect.stringMatching(/^一盏灯.*～$/s))
  expect(dialog.dialogText).toBe('一盏灯，五十字')
})

test.each(['', '六个字不够的'])('"%s" says too little to the AI', async (prompt) => {
  await openDialog(prompt)
  await tap('立即生成')
  expect(toastText()).toBe('请输入大于6个字的引导文案')
})

test('without a text the member is back at the prompt; what has come before a break stays', async () => {
  await openDialog('七个字足够了吧')
  setOffline(true)
  await tap('立即生成')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  expect(field().value).toBe('七个字足够了吧')
  setOffline(false)
  server.failNext(socket, { status: 500 })
  await tap('立即生成')
  await see('重新生成')
  expect(field().value).toMatch(/^七个字足够了吧/)
  // An empty script would take the place of the member's own.
  await userEvent.clear(field())
  await tap('就这样')
  expect(onSuccThat).not.toHaveBeenCalled()
})

test('closing it ends the wait for a text', async () => {
  await openDialog('A lamp for the night')
  server.failNext(socket, 'silence')
  await tap('立即生成')
  await see('加载中')
  await userEvent.click(page().getByLabelText('关闭'))
  await waitFor(() => expect(page().queryByText(/加载中|立即生成/)).toBeNull())
})
