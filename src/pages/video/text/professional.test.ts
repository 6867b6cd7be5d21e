import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { open } from '@/platform/pages'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import { beSignedIn, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, holdNext, server } from '@tests/server'
import { getAfterLanguage } from '../parts/wizard'

const SCRIPT = 'pages/video/text/indexProfessional'
const AI = 'pages/video/text/ai/index'
const SPANISH = 154

const video = () => demo().videos[0]!

beforeEach(() => {
  beSignedIn()
  video().record = { videoType: 1, step: 1 }
})

async function choose(label: string, option: string) {
  await tap(label)
  await tap(option)
  await tap('确定')
  await waitFor(() => expect(page().queryByText('确定')).toBeNull())
}

it('has a script typed, and then leads to the voices', async () => {
  video().record.translateTextContent = 'An old lamp'
  await openPage(SCRIPT, { id: video().id })
  await tap('下一步')
  expect(toastText()).toBe('请输入您的文案')
  await tap('请设置你的文案')
  await fill('请输入您的文案', '一盏灯')
  await tap('保存')
  await see('一盏灯')
  expect(video().record).toMatchObject({
    realTextContent: '一盏灯',
    textGenType: 1,
    translateTextContent: '',
  })
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([SCRIPT, 'pages/video/timbre/index']))
  expect(video().record).toMatchObject({ enableSubtitle: 0, step: 3 })
  expect(getAfterLanguage()).toBe(1)
})

it('has a script written by AI, and keeps it when the next one fails', async () => {
  await openPage(SCRIPT, { id: video().id })
  await tap('不知道写啥？试试Ai一键生成')
  await choose('选择语言类型', '西班牙语')
  await choose('选择模版类型', '开箱测评')
  expect((await see('开始生成')).closest('button')?.disabled).toBe(true)
  await fill('给点基础信息来引导一下Ai同学～', '一盏灯')
  server.failNext(API.video.text.aiText, { code: 500 })
  await tap('开始生成')
  await see('重试')
  const answer = holdNext(API.video.text.aiText)
  await tap('重试')
  await tap('保存')
  expect(toastText()).toBe('文案生成中')
  answer()
  await see(/take it home!$/)
  server.failNext(API.video.text.aiText, { code: 500 })
  await tap('重新生成')
  await see(/take it home!$/)
  // The session is lost before it is saved.
  await openPage('pages/common/login/index')
  beSignedIn()
  await openPage(SCRIPT, { id: video().id })
  await tap('不知道写啥？试试Ai一键生成')
  await see(/take it home!$/)
  await tap('保存')
  await waitFor(() => expect(routes()).toEqual([SCRIPT]))
  expect(video().record).toMatchObject({
    textGenType: 2,
    prompt: '一盏灯',
    templateId: 6,
    promptLanguageName: SPANISH,
  })
  await see(/take it home!$/)
})

it('writes a text for the publication that is being prepared', async () => {
  setStorageValue(STORAGE.post, { productId: 5 })
  await openPage(SCRIPT)
  open(AI, { type: 1 })
  await choose('选择语言类型', '英语')
  await choose('选择模版类型', '开箱测评')
  await userEvent.type(page().getByRole('textbox'), 'lamp')
  await tap('开始生成')
  await see(/^lamp/)
  await tap('保存')
  expect(getStorageValue(STORAGE.post)).toMatchObject({
    productId: 5,
    shortVideoDesc: expect.stringMatching(/^lamp/) as string,
  })
})
