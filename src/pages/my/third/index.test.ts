import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, stack } from '@/platform/pages'
import { beSignedIn, openPage, page, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const THIRD = 'pages/my/third/index'
const accounts = () => demo().accounts
const markOf = (name: string) => page().getByRole<HTMLButtonElement>('checkbox', { name })

beforeEach(beSignedIn)

it('activates together what fits together, on the platform that is shown', async () => {
  accounts().push({ ...accounts()[2]!, id: 610, nickName: 'second_jar', masterId: 603, isMaster: '0' })
  await openPage(THIRD)
  await tap('批量激活')
  await tap('确认激活')
  expect(toastText()).toBe('请选择激活账号')
  await userEvent.click(markOf('second_jar'))
  expect(markOf('official.home.and.garden.of.the.north').disabled).toBe(true)
  await userEvent.click(markOf('gadget_jar'))
  await tap('Youtube')
  expect(page().queryByText('确认激活')).toBeNull()
  await tap('Tiktok')
  await tap('确认激活')
  const query = { ids: '603,610', platform: 'tiktok', isTiktok: '1', accountTypeClass: '' }
  expect(stack().at(-1)).toEqual({ route: 'pages/my/third/activation/index', query })
  back()
  await see('批量激活')
})

it('sells an official account the service of its class, alone', async () => {
  await openPage(THIRD)
  await tap('批量激活')
  await userEvent.click(markOf('official.home.and.garden.of.the.north'))
  expect(markOf('gadget_jar').disabled).toBe(true)
  await tap('确认激活')
  expect(stack().at(-1)?.query).toMatchObject({ ids: '604', isTiktok: '0', accountTypeClass: '1' })
})

it('renews an authorization in place, asks again after a refusal, and keeps the platform', async () => {
  Object.assign(accounts()[5]!, { accountStatus: 2 })
  await openPage(THIRD)
  await tap('Youtube')
  await tap('Cosy Corner TV')
  server.failNext(API.my.third.reAuth(606), { code: 500 })
  await tap('确定')
  await see('确认重新授权吗？')
  await tap('确定')
  await waitFor(() => expect(page().queryByText('确认重新授权吗？')).toBeNull())
  await tap('Cosy Corner TV')
  await waitFor(() => expect(stack().at(-1)).toMatchObject({ query: { id: '606' } }))
  accounts().push({ ...accounts()[5]!, id: 611, nickName: 'Late Show' })
  back()
  await see('Late Show')
})

it('leaves the authorization of a provided account to the service', async () => {
  Object.assign(accounts()[4]!, { accountType: 2 })
  await openPage(THIRD)
  await tap('night.market')
  expect(page().queryByText('确认重新授权吗？')).toBeNull()
  expect(stack()).toHaveLength(1)
})

it.each([
  ['新账号代理申请', 'pages/my/third/apply/tiktok/index'],
  ['账号授权', 'pages/my/third/auth/tiktok/index'],
])('adds an account of the shown platform by %s', async (way, route) => {
  await openPage(THIRD)
  await tap('Youtube')
  await tap('添加账号')
  await tap(way)
  await tap('确定')
  expect(stack().at(-1)).toEqual({ route, query: { platform: 'youtube' } })
})
