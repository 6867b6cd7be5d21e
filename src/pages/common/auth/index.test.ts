import { beforeEach, expect, it, vi } from 'vitest'
import { watch } from 'vue'
import { API } from '@/config/api'
import { getVerifyStatus } from '@/config/session'
import { notices } from '@/platform/notice'
import { back, open } from '@/platform/pages'
import { FaceResult } from '@/types/verify'
import {
  beSignedIn,
  fill,
  forgetToast,
  openPage,
  page,
  pickFile,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { demo, server } from '@tests/server'

const OPENER = 'pages/common/policy/index'

beforeEach(async () => {
  beSignedIn()
  await openPage(OPENER)
})

const nameField = () => page().getByPlaceholderText<HTMLInputElement>('请输入姓名')

async function photograph(card: string) {
  ;(await waitFor(() => page().getByLabelText('上传身份证正面，用于实名认证'))).click()
  await pickFile(card, 'card.png')
}

it('reads the card, keeps its photo through a failed upload, and verifies the member', async () => {
  const openWindow = vi.spyOn(window, 'open').mockReturnValue(window)
  open('pages/common/auth/index')
  server.failNext('/', { status: 503 })
  await photograph('the card')
  await see('上传失败')
  await tap('重试')
  await waitFor(() => expect(nameField().value).toBe('林小满'))

  await tap('开始认证')
  await waitFor(() => expect(routes()).toEqual([OPENER, 'pages/common/auth/check']))
  const { face } = demo()
  await waitFor(() => expect(openWindow).toHaveBeenCalledExactlyOnceWith(expect.stringContaining(face!.id)))

  face!.result = FaceResult.passed
  await see('认证成功')
  expect(getVerifyStatus()).toBe(0)
  await tap('点击返回')
  expect(routes()).toEqual([OPENER])
})

it('keeps what was typed beside a photo that cannot be read, but nothing of the card before', async () => {
  open('pages/common/auth/index')
  await fill('请输入姓名', '陈大文')
  for (const [card, name] of [
    ['a blurred card', '陈大文'],
    ['another card', ''],
  ]) {
    server.failNext(API.common.ocrIdcard, { code: 500 })
    await photograph(card!)
    await waitFor(() => expect(toastText()).toMatch(/繁忙/))
    expect(nameField().value).toBe(name)
    forgetToast()
    await photograph('the card')
    await waitFor(() => expect(nameField().value).toBe('林小满'))
  }
})

it('keeps the typed number of a card whose name alone can be read', async () => {
  open('pages/common/auth/index')
  await fill('请输入身份证号码', '110101199003070021')
  server.failNext(API.common.ocrIdcard, { data: { name: '林小满' } })
  await photograph('half a card')
  await waitFor(() => expect(nameField().value).toBe('林小满'))
  expect(page().getByPlaceholderText<HTMLInputElement>('请输入身份证号码').value).toBe('110101199003070021')
})

it('asks for what is missing and sends nothing', async () => {
  open('pages/common/auth/index')
  await see('开始认证')
  await fill('请输入姓名', '林小满')
  await tap('开始认证')
  await see('请输入身份证号码')
  expect(page().queryByText('请输入姓名')).toBeNull()
  expect(toastText()).toBe('')
})

it('leads a member who has gone back nowhere else', async () => {
  const openWindow = vi.spyOn(window, 'open').mockReturnValue(window)
  server.failNext(API.common.face.apply, { data: 'https://face.example/' })
  open('pages/common/auth/index')
  await fill('请输入姓名', '林小满')
  await fill('请输入身份证号码', '110101199003070021')
  watch(
    () => notices.loading,
    () => back(),
    { once: true, flush: 'sync' },
  )
  await tap('开始认证')
  await waitFor(() => expect([routes(), notices.loading]).toEqual([[OPENER], undefined]))
  expect(openWindow).not.toHaveBeenCalled()
})

it('a failed check can be begun again', async () => {
  server.failNext(API.common.face.query, { data: '2' })
  open('pages/common/auth/check')
  await see('认证失败')
  await tap('再次认证')
  expect(routes()).toEqual([OPENER, 'pages/common/auth/index'])
  expect(getVerifyStatus()).toBe('')
})

it('tells once that the server refuses to say how the check went, and goes on asking', async () => {
  server.failNext(API.common.face.query, { code: 500 })
  server.failNext(API.common.face.query, { code: 500 })
  server.failNext(API.common.face.query, { data: FaceResult.passed })
  const told: string[] = []
  watch(toastText, (text) => text && told.push(text), { flush: 'sync' })
  open('pages/common/auth/check')
  await see('认证成功')
  expect(told).toEqual(['服务器繁忙，请稍后再试'])
})

it('a result page that was left asks no more', async () => {
  open('pages/common/auth/check')
  await see('认证中')
  back()
  server.failNext(API.common.face.query, { code: 500 })
  await new Promise((resolve) => setTimeout(resolve, 2100))
  expect(toastText()).toBe('')
})

it('says in English too what its button does', async () => {
  await openPage('pages/common/auth/index', {}, 'en')
  await see('Start authentication')
})
