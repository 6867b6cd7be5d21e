/*
 * Fills in the form that stores the sign-in of an account for selling. Each test starts from the
 * list with the form open on an account in the UK, and `fillIn` completes the fields. What the
 * server holds under `signIn` shows whether anything was saved, so the refusals compare it with
 * the value from before.
 */
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { open } from '@/platform/pages'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const account = () => demo().accounts[0]!
const passwords = () => page().getAllByPlaceholderText<HTMLInputElement>('登录密码')

beforeEach(async () => {
  beSignedIn()
  // Its own country, which is not the first one offered.
  account().siteCode = 'UK'
  await openPage('pages/my/third/index')
  open('pages/my/third/detail/tiktok/saleAuth', { id: account().id, platform: 'tiktok' })
  // The country appears once the account has loaded; typing before that could meet a form that is
  // still being filled.
  await see('英国')
})

async function fillIn(username: string, emailAddress: string) {
  await fill('电话号码', username)
  await fill('请输入账号验证邮箱', emailAddress)
  // The password of the account and that of its mailbox share one placeholder, so both get the
  // same value.
  for (const field of passwords()) {
    await userEvent.clear(field)
    await userEvent.type(field, 'Secret-1')
  }
}

it('stores the sign-in of an account, which it shows to nobody before it is asked to', async () => {
  await fillIn('13800138000', 'shop@mail.example')
  const [password] = passwords()
  expect(password!.type).toBe('password')
  await userEvent.click(page().getAllByRole('button', { name: '登录密码' })[0]!)
  expect(password!.type).toBe('text')

  const sent = bodiesAt(API.my.third.updateSale)
  server.failNext(API.my.third.updateSale, { code: 500 })
  await tap('确定')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  // A failed save leaves the form filled, and the second 确定 needs no typing.
  expect(password!.value).toBe('Secret-1')
  await tap('确定')
  await waitFor(() => expect(routes()).toEqual(['pages/my/third/index']))
  expect(sent.at(-1)).toMatchObject({ id: account().id })
  // Neither the area code nor the country was touched: the code is the one preset, the country the
  // account's own.
  expect(account()).toMatchObject({
    siteCode: 'UK',
    signIn: {
      zone: '+86',
      username: '13800138000',
      password: 'Secret-1',
      emailAddress: 'shop@mail.example',
      emailPwd: 'Secret-1',
    },
  })
})

// The first number is one digit short. In the second row both fields are wrong, and the mail
// address is the one reported.
it.each([
  ['1380013800', 'shop@mail.example', '请正确输入手机号码'],
  ['1380013800', 'shop', '请正确输入邮箱'],
])('sends nothing for %s and %s', async (username, emailAddress, fault) => {
  const before = account().signIn
  await fillIn(username, emailAddress)
  await tap('确定')
  expect(toastText()).toBe(fault)
  expect(account().signIn).toBe(before)
})

it('waits until every field holds something, and keeps the number of who looks at the other kind of name', async () => {
  const before = account().signIn
  await fillIn('13800138000', 'shop@mail.example')
  await tap('登录账号')
  // The other kind of name has a field of its own, still empty, which is enough to block the
  // button.
  expect(page().getByRole('button', { name: '确定' })).toHaveProperty('disabled', true)
  await tap('电话')
  expect(page().getByPlaceholderText<HTMLInputElement>('电话号码').value).toBe('13800138000')
  // Switching to and fro neither complains nor saves.
  expect([toastText(), account().signIn]).toEqual(['', before])
})

it('asks again for the area codes that did not come', async () => {
  server.failNext(API.my.third.telephoneAreaCodeList, { code: 500 })
  await openPage('pages/my/third/detail/tiktok/saleAuth', { id: account().id })
  await tap('重试')
  await see('+44')
})
