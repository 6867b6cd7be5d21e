import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { leadToTab, useNavigation } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { FaceResult } from '@/types/verify'
import { beSignedIn, openPage, routes, see, tap } from '@tests/app'
import { take } from '@tests/component'
import { demo, holdNext } from '@tests/server'
import { useAuthentication, useFaceAuth, useReturn, useSaveOnReturn } from './questions'

const HERE = 'pages/common/questons/index'

beforeEach(() => {
  beSignedIn()
  return openPage(HERE)
})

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

it('a member with a verified name is asked nothing, also where this phone has not heard of it', async () => {
  const isVerified = take(useAuthentication)
  demo().face = { id: 'another phone', result: FaceResult.passed }
  expect(await isVerified()).toBe(true)
  demo().face = undefined
  expect(await isVerified()).toBe(true)
})

it('a member whose verification nobody can tell soon is asked for it', async () => {
  const answer = holdNext(API.common.face.query)
  const answered = take(useAuthentication)()
  await tap('取消')
  answer()
  expect(await answered).toBe(false)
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

it.each([
  ['保存', true, 1, 'pages/send/index'],
  ['保存', false, 1, HERE],
  ['直接退出', true, 0, 'pages/send/index'],
])('a notification leaves changes by "%s" (saved: %s)', async (button, isSaved, saves, route) => {
  const save = vi.fn(() => isSaved)
  take(() => useSaveOnReturn(() => true, save))
  const led = leadToTab('pages/send/index')
  await tap(button)
  await led
  expect(save).toBeCalledTimes(saves)
  expect(routes()).toEqual([route])
})
