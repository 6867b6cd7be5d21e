import { beforeEach, expect, it } from 'vitest'
import { setVerifyStatus } from '@/config/session'
import { useNavigation } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { openPage, routes, see, tap } from '@tests/app'
import { take } from '@tests/component'
import { useAuthentication, useFaceAuth, useReturn } from './questions'

const HERE = 'pages/common/questons/index'

beforeEach(() => openPage(HERE))

it.each([
  ['去认证', [HERE, 'pages/common/auth/index']],
  ['取消', ['pages/home/index']],
])('a page for verified members is left after "%s" for %j', async (button, pages) => {
  const isVerified = take(useAuthentication)
  const { openTab } = take(useNavigation)
  const answered = isVerified()
  await tap(button)
  expect(await answered).toBe(false)
  openTab('pages/home/index')
  expect(routes()).toEqual(pages)
})

it('a member with a verified name is asked nothing', async () => {
  setVerifyStatus(0)
  expect(await take(useAuthentication)()).toBe(true)
})

it('a member without portrait authorization is led to the page that records it', async () => {
  const answered = take(useFaceAuth)()
  await tap('去授权')
  await answered
  expect(routes()).toEqual([HERE, 'pages/common/face/index'])
})

it.each([
  ['保存', 'save'],
  ['直接退出', 'drop'],
  ['', undefined],
])('a draft is left by the button "%s" as %s', async (button, answer) => {
  const answered = take(useReturn)()
  await see('是否保存草稿？直接退出不会保存已编辑内容。')
  if (button) await tap(button)
  else userBack()
  expect(await answered).toBe(answer)
})
