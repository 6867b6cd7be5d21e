/*
 * Takes a Youtube account through the later steps of its authorization: its channels, its names
 * and its role. The step in the query decides where the page begins. Names are typed on pages of
 * their own and handed back, and they reach the server only with the role, on 完成. The tests also
 * cover names that must not outlive an abandoned visit and typing that must survive a reload.
 */
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open, stack } from '@/platform/pages'
import { beSignedIn, fill, openPage, page, reopenPage, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const AUTH = 'pages/my/third/auth/Youtube/index'
const accounts = () => demo().accounts
const account = () => accounts().find(({ id }) => id === 606)!

beforeEach(async () => {
  beSignedIn()
  // Without a role of its own 606 has to be given one, and Studio is there as a master to follow.
  account().isMaster = '3'
  accounts().push({ id: 999, platform: 'youtube', nickName: 'Studio', isMaster: '1', siteCode: 'UK' })
  await openPage('pages/my/third/index')
})

const rename = async (row: string, placeholder: string, name: string) => {
  await tap(row)
  await fill(placeholder, name)
  await tap('保存')
}

it('shows the channels, then sends names and role together', async () => {
  open(AUTH, { id: 606, step: 2 })
  await see('@channel6061250')
  await see('@channel606shorts(无订阅者)')
  await tap('下一步')
  await rename('用户名', '用户名', '灯店')

  await tap('国家和语言')
  await tap('账号分类')
  await tap('子账号')
  await tap('确定')
  await tap('确认')
  // A child account without a master is refused before the role is taken over.
  expect(toastText()).toBe('请选择跟随主账号')
  await tap('跟随主账号')
  await userEvent.click((await page().findAllByText('Studio')).at(-1)!)
  await tap('确定')
  await fill('请输入数量', '5')
  // Leaving the field is what corrects the number: the 5 typed above becomes 3.
  await userEvent.tab()
  expect(page().getByPlaceholderText<HTMLInputElement>('请输入数量').value).toBe('3')
  await tap('确认')

  await rename('备注', '备注', '第二家')
  await see('灯店')
  server.failNext(API.my.third.youtubeProfile, { code: 500 })
  await tap('完成')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  await tap('完成')
  // The page of the authorization must not stay in the stack, or going back from the account would
  // lead into it again.
  await waitFor(() =>
    expect(stack().slice(1)).toEqual([{ route: 'pages/my/third/detail/index', query: { id: '606' } }]),
  )
  const names = { nickName: '灯店', displayName: '第二家' }
  // 606 keeps its own US, although the master it now follows is in the UK.
  expect(account()).toMatchObject({ ...names, isMaster: '0', masterId: 999, siteCode: 'US' })
})

it('forgets the names of an account that was given up', async () => {
  open(AUTH, { id: 606, step: 3 })
  // The remark is the name as long as there is none.
  const seeTwice = (name: string) => waitFor(() => expect(page().getAllByText(name)).toHaveLength(2))
  await rename('用户名', '用户名', '灯店')
  await seeTwice('灯店')
  back()
  open(AUTH, { id: 606, step: 3 })
  await seeTwice('Cosy Corner TV')
})

it('keeps a name that is being typed through a reload', async () => {
  // The query still carries the old name after the reload, so what was typed has to win over it.
  const name = ['pages/my/third/auth/Youtube/editNickName', { nickName: '旧灯店' }] as const
  await openPage(...name)
  await fill('用户名', '灯店')
  await reopenPage(...name)
  await waitFor(() => expect(page().getByPlaceholderText<HTMLInputElement>('用户名').value).toBe('灯店'))
})
