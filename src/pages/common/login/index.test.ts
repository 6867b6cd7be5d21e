import { describe, expect, it, onTestFinished } from 'vitest'
import { HOST } from '@/config/host'
import { getToken } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { getStorageValue } from '@/platform/storage'
import { DEMO_SIGN_IN } from '@dev-server/seed/members'
import { beSignedIn, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'

const LOGIN = 'pages/common/login/index'

describe('sign-in page', () => {
  it('signs the member out whenever it is shown', async () => {
    beSignedIn()
    await openPage(LOGIN)
    expect(getToken()).toBe('')
  })

  it('signs in with name and password, after the agreement, and opens the home tab', async () => {
    await openPage(LOGIN)
    await tap('账号密码')
    await fill('电子邮箱/手机号/账号', `${DEMO_SIGN_IN.userName} `)
    await fill('密码', DEMO_SIGN_IN.password)
    await tap('登录')
    expect(getToken()).toBe('')
    await tap('同意并继续')
    await waitFor(() => expect(routes()).toEqual(['pages/home/index']))
    expect(toastText()).toBe('登录成功')
    expect(getToken()).not.toBe('')
  })

  it("puts the keyboard away that would cover the agreement's popup", async () => {
    await openPage(LOGIN)
    await tap('账号密码')
    await fill('密码', 'any{Enter}')
    await see('同意并继续')
    expect(document.activeElement?.role).toBe('dialog')
  })

  it('offers only name and password where the server knows no other way', async () => {
    HOST.fullLogin = false
    onTestFinished(() => void (HOST.fullLogin = true))
    await openPage(LOGIN)
    page().getByPlaceholderText('电子邮箱/手机号/账号')
    expect(page().queryByText(/^手机$|使用邮箱验证码登录|其他登录方式/)).toBeNull()
    expect(getStorageValue(STORAGE.isVrq)).toBe(false)
  })

  it('keeps what was typed when the server refuses', async () => {
    await openPage(LOGIN)
    await tap('账号密码')
    await fill('电子邮箱/手机号/账号', DEMO_SIGN_IN.userName)
    await fill('密码', 'wrong1234')
    await tap('登录')
    await tap('同意并继续')
    await waitFor(() => expect(toastText()).toBe('账号或密码错误'))
    expect(page().getByPlaceholderText<HTMLInputElement>('密码').value).toBe('wrong1234')
  })

  it.each([
    ['', '请输入手机号码'],
    ['13800', '请正确输入手机号码'],
  ])('asks nothing of the server for the phone number "%s"', async (phone, message) => {
    await openPage(LOGIN)
    if (phone) await fill('请输入手机号码', phone)
    await tap('登录')
    await tap('同意并继续')
    expect(toastText()).toBe(message)
  })

  it.each([
    ['+86 138-0013-8000', '13800138000'],
    ['8613800138', '8613800138'],
  ])('reads "%s" as the phone number %s', async (pasted, phone) => {
    await openPage(LOGIN)
    await fill('请输入手机号码', pasted)
    page().getByDisplayValue(phone)
  })
})
