import { beforeEach, expect, it } from 'vitest'
import { store } from '@/app/store'
import { API } from '@/config/api'
import { back, open } from '@/platform/pages'
import { demo, server } from '@tests/server'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'

const SERVICE_PAGE = 'pages/common/policy/index'
const LANGUAGE = 'pages/common/language/index'

beforeEach(async () => {
  beSignedIn()
  await openPage(SERVICE_PAGE)
  open('pages/common/questons/index')
  open(LANGUAGE)
  await see('自动切换')
})

it('a saved language is in force at once, for the member too, and the page closes', async () => {
  await tap('English')
  expect(store.getCurLan).toBe('zh-CN')
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('Setting Successfully'))
  expect(demo().login.lang).toBe('en')
  await waitFor(() => expect(routes()).toEqual([SERVICE_PAGE, 'pages/common/questons/index']))
  await see('From email')
})

it('a refused language changes nothing', async () => {
  server.failNext(API.common.updateMemberLangAndCountry, { code: 500 })
  await tap('English')
  await tap('确定')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  expect(store.getLan).toBe('zh-CN')
  expect(routes().at(-1)).toBe(LANGUAGE)
})

it('closes no other page when the member has left before the answer', async () => {
  await tap('English')
  page().getByText('确定').click()
  back()
  await waitFor(() => expect(store.getCurLan).toBe('en'))
  await new Promise((resolve) => setTimeout(resolve, 600))
  expect(routes()).toHaveLength(2)
})
