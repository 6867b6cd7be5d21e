import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { loadLearningMatrixDetail } from '@/common/js/util'
import type { MatrixTaskShot } from '@/types/learningMatrix'
import { beSignedIn, openPage, page, see, tap, toastText, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { holdNext, server } from '@tests/server'
import LinesEditDialog from './LinesEditDialog.vue'

const { regeneratorAi } = API.video.learningMatrix.setCamera
const field = () => page().getByRole<HTMLTextAreaElement>('textbox')
const changes: object[] = []
let shot: MatrixTaskShot
let dialog: InstanceType<typeof LinesEditDialog>

beforeEach(async () => {
  beSignedIn()
  await openPage('pages/common/questons/index')
  changes.length = 0
  shot = (await loadLearningMatrixDetail(684))!.data!.matrixTaskShotList![1]!
  dialog = mountIn(LinesEditDialog, { onCbTextChange: (change) => changes.push(change) })
  dialog.open(shot)
  await see('台词编辑')
})

async function write(text: string) {
  await userEvent.clear(field())
  if (text) await userEvent.type(field(), text)
}

it('hands over what the member accepts, account by account, and takes it back', async () => {
  const [first, second] = shot.matrixTaskShotTextList!
  await write('Everybody asks.')
  await tap('重新仿写')
  await waitFor(() => expect(toastText()).toBe('操作成功'))

  await tap('tiktok-cosy.corner(美国/英语)')
  await tap('instagram-cosy.corner.home(英国/法语)')
  await tap('仿文')
  expect(field().value).toBe(second!.userAiTranslateText)
  await write('Tous demandent.')
  await tap('保存修改')
  await tap('一键还原')
  await tap('确定')
  await waitFor(() => expect(field().value).toBe(second!.initAiTranslateText))
  expect(page().queryByText('一键还原')).toBeNull()

  expect(changes).toEqual([
    {
      id: first!.id,
      userTranslateText: 'Everybody asks.',
      userAiTranslateText: '[English, AI] Everybody asks.',
    },
    { id: second!.id, userAiTranslateText: 'Tous demandent.' },
    {
      id: second!.id,
      userTranslateText: second!.initTranslateText,
      userAiTranslateText: second!.initAiTranslateText,
    },
  ])
  // Changing the shot is its owner's affair.
  expect(shot.matrixTaskShotTextList![0]).toBe(first)
  expect(first!.userTranslateText).not.toBe('Everybody asks.')
})

it('keeps what could not be accepted, until it is closed', async () => {
  await write('')
  await tap('重新仿写')
  expect(toastText()).toBe('请输入内容')
  await write('Everybody asks.')
  server.failNext(regeneratorAi, { code: 500 })
  await tap('重新仿写')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(field().value).toBe('Everybody asks.')

  const answer = holdNext(regeneratorAi)
  await tap('重新仿写')
  await see('正在仿写中，请稍候')
  await userEvent.click(await see('关闭'))
  await waitFor(() => expect(page().queryByText('正在仿写中，请稍候')).toBeNull())
  answer()
  await tap('直接退出')
  await waitFor(() => expect(page().queryByText('台词编辑')).toBeNull())
  expect(changes).toEqual([])
  dialog.open(shot)
  await waitFor(() => expect(field().value).toBe(shot.matrixTaskShotTextList![0]!.userTranslateText))
})

it('leaves what was restored as it is when it is closed', async () => {
  await write('Everybody asks.')
  await tap('一键还原')
  await tap('确定')
  const { initTranslateText } = shot.matrixTaskShotTextList![0]!
  await waitFor(() => expect(field().value).toBe(initTranslateText))
  await see('重新仿写')
  await tap('关闭')
  await waitFor(() => expect(page().queryByText('台词编辑')).toBeNull())
  expect(changes).toEqual([expect.objectContaining({ userTranslateText: initTranslateText })])
})

it('asks before it drops what was typed', async () => {
  await write('Everybody asks.')
  await tap('关闭')
  await tap('保存')
  await waitFor(() => expect(page().queryByText('台词编辑')).toBeNull())
  const texts = { userTranslateText: 'Everybody asks.', userAiTranslateText: '[English, AI] Everybody asks.' }
  expect(changes).toEqual([{ id: shot.matrixTaskShotTextList![0]!.id, ...texts }])

  dialog.open(shot)
  await see('台词编辑')
  await tap('仿文')
  await write('Nobody asks.')
  await tap('关闭')
  await tap('直接退出')
  await waitFor(() => expect(page().queryByText('台词编辑')).toBeNull())
  expect(changes).toHaveLength(1)
})
