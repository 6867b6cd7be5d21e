import { beforeEach, expect, it } from 'vitest'
import { back, open } from '@/platform/pages'
import { DEMO_SIGN_IN } from '@dev-server/seed/members'
import { beSignedIn, openPage, page, routes, see, tap, toastText, typeCode, waitFor } from '@tests/app'
import { demo, server, setOffline } from '@tests/server'

const PAGE = 'pages/common/unsubscribe/index'
const isMember = () => server.world.members.some(({ userName }) => userName === DEMO_SIGN_IN.userName)

beforeEach(beSignedIn)

it.each([
  ['the phone number', undefined, '138****8000', '已向您手机尾号8000发送验证码'],
  ['the mailbox', '验证邮箱地址', 'demo@quvimora.example', '已向您邮箱尾号@quvimora.example发送验证码'],
])('closes the account with a code sent to %s', async (_, change, shown, sentTo) => {
  await openPage('pages/common/policy/index')
  open(PAGE)
  await see('下一步')
  if (change) await tap(change)
  await waitFor(() => page().getByDisplayValue(shown))
  await tap('下一步')
  await see(sentTo)
  await typeCode()
  await tap('确认注销')
  await see('注销后账号将无法恢复，确认继续注销吗？')
  expect(isMember()).toBe(true)
  page().getAllByText('确认注销').at(-1)?.click()
  await waitFor(() => expect(toastText()).toBe('账号注销成功'))
  expect(isMember()).toBe(false)
  back()
  await waitFor(() => expect(routes()).toEqual(['pages/common/login/index']))
})

it('signs out a member who left the page before the answer came', async () => {
  await openPage('pages/common/policy/index')
  open(PAGE)
  await waitFor(() => page().getByDisplayValue('138****8000'))
  await tap('下一步')
  await typeCode()
  await tap('确认注销')
  await see('温馨提示')
  page().getAllByText('确认注销').at(-1)?.click()
  back()
  await waitFor(() => expect(routes()).toEqual(['pages/common/login/index']))
  expect(isMember()).toBe(false)
})

it('loads the addresses again when the network was gone', async () => {
  setOffline(true)
  await openPage(PAGE)
  await see('重试')
  setOffline(false)
  await tap('重试')
  await waitFor(() => page().getByDisplayValue('138****8000'))
})

it('stays where it is with a wrong code, and with none', async () => {
  await openPage(PAGE)
  await waitFor(() => page().getByDisplayValue('138****8000'))
  await tap('下一步')
  await see('输入短信验证码')
  await typeCode('000000')
  await tap('确认注销')
  await see('温馨提示')
  page().getAllByText('确认注销').at(-1)?.click()
  await waitFor(() => expect(toastText()).toBe('验证码错误'))
  expect(routes()).toEqual([PAGE])

  await typeCode('0000')
  await tap('确认注销')
  await waitFor(() => expect(toastText()).toBe('请输入验证码'))
})

it('asks a member without phone number for the mailbox', async () => {
  Object.assign(demo().detail, { phonenumber: '12345' })
  await openPage(PAGE)
  await waitFor(() => page().getByDisplayValue('demo@quvimora.example'))
  await tap('验证手机号码')
  expect(page().getByText('下一步').closest('button')?.disabled).toBe(true)
})
