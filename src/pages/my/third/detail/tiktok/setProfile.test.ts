/*
 * Edits the profile of an account over several pages and follows the edits to the server. Each
 * page stores its change in a draft, which the profile page shows and sends on 完成; leaving with
 * unsent edits raises a question first. The draft has to end with a successful save or a
 * deliberate exit, and it holds only what was edited. Several tests hold or lose an answer to see
 * what the member meets meanwhile.
 */
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { STORAGE } from '@/config/storage'
import { back, open } from '@/platform/pages'
import { getStorageValue } from '@/platform/storage'
import { userBack } from '@/platform/pages/start'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, holdNext, loseAnswer, server } from '@tests/server'

const SET_PROFILE = 'pages/my/third/detail/tiktok/setProfile'
const account = () => demo().accounts[0]!

const openProfile = () => open(SET_PROFILE, { id: account().id, platform: 'tiktok' })

async function renameTo(name: string) {
  await tap('备注')
  await fill('请输入昵称', name)
  await tap('保存')
  await see(name)
}

const seeItLeft = () => waitFor(() => expect(routes()).toEqual(['pages/my/third/index']))

beforeEach(async () => {
  beSignedIn()
  await openPage('pages/my/third/index')
  openProfile()
})

it('gathers the edits of several pages and sends them together, again after a refusal', async () => {
  await tap('备注')
  await fill('请输入昵称', '')
  await tap('保存')
  expect(toastText()).toBe('请输入昵称')
  // Nine characters are typed and eight are kept, so the last one is missing from the name below.
  await fill('请输入昵称', '客厅小灯和大灯都有')
  await see('8/8')
  await tap('保存')
  await see('客厅小灯和大灯都')

  await tap('简介')
  await fill('请输入简介', '晚上好')
  await tap('保存')
  await see('晚上好')

  server.failNext(API.my.third.modifyProfile, { code: 500 })
  await tap('完成')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  expect(routes().at(-1)).toBe(SET_PROFILE)
  await tap('完成')
  await waitFor(() => expect(routes()).toEqual(['pages/my/third/index']))
  // `nickName` was not edited and keeps its value.
  expect(account()).toMatchObject({
    displayName: '客厅小灯和大灯都',
    summary: '晚上好',
    nickName: 'cosy.corner',
  })
  expect(getStorageValue(STORAGE.thirdProfile)).toBe('')
})

it('sends the edits of other pages for the account that was opened, though the server does not name it', async () => {
  const { id } = account()
  // More answers than one visit should need, so that no load on the way brings the id; it has to
  // come from the query.
  for (let loads = 0; loads < 5; loads++)
    server.failNext(API.my.third.detail + id, { data: { ...account(), id: undefined } })
  const sent = bodiesAt(API.my.third.modifyProfile)
  // The page opened before each test has already loaded the account with its id, so it is opened
  // anew.
  back()
  openProfile()
  await renameTo('小灯')
  await tap('完成')
  await waitFor(() => expect(sent).toMatchObject([{ id, displayName: '小灯' }]))
})

it('sends a new name also while the account still loads', async () => {
  await tap('用户名')
  await fill('请输入昵称', '小灯')
  // Held just before the return to the profile page, whose load then stays open while 完成 is
  // tapped.
  const release = holdNext(API.my.third.detail + account().id)
  await tap('保存')
  await see('小灯')
  await tap('完成')
  await waitFor(() => expect(routes()).toEqual(['pages/my/third/index']))
  release()
  expect(account().nickName).toBe('小灯')
})

it('makes a shop link for a category, whose lower levels go with the one above', async () => {
  await tap('独立站链接')
  const node = (name: string) => waitFor(() => page().getByRole('radio', { name }))
  await tap('三级类目')
  expect(toastText()).toBe('请选择三级类目')
  await userEvent.click(await node('家居生活'))
  await tap('二级类目')
  await userEvent.click(await node('灯具'))
  await tap('三级类目')
  await userEvent.click(await node('台灯'))
  // The row now bears the chosen name. Changing 灯具 to 香氛 drops 台灯, which is why 确定 asks for the
  // third level again.
  await tap('灯具')
  await userEvent.click(await node('香氛'))
  await tap('确定')
  expect(toastText()).toBe('请选择三级类目')
  await tap('三级类目')
  await userEvent.click(await node('蜡烛'))
  await tap('确定')
  await see(/shop\.example.*121/)
  // The draft is kept by platform and holds the ids of the three levels, the last of which also
  // ends the link.
  expect(getStorageValue(STORAGE.thirdProfile)).toMatchObject({
    tiktok: { categoryOneId: 1, categoryTwoId: 12, categoryThreeId: 121 },
  })
})

// Opening the page again shows what became of the edit: the old name after leaving, the new one
// after saving.
it.each([
  ['直接退出', '主力号'],
  ['保存', '新名字'],
])('asks about the edits before it is left: %s', async (answer, name) => {
  await renameTo('新名字')
  back()
  await tap(answer)
  await seeItLeft()
  openProfile()
  await see(name)
})

it.each([
  [
    'the member goes back meanwhile',
    async () => {
      // The first save is still unanswered when the question is answered with 保存, so two saves
      // meet.
      const answer = holdNext(API.my.third.modifyProfile)
      await tap('完成')
      userBack()
      await tap('保存')
      answer()
    },
  ],
  [
    'its answer was lost',
    async () => {
      // The server has made the change, but the member sees a network error and taps again; the
      // second tap must not send it once more.
      loseAnswer(API.my.third.modifyProfile)
      await tap('完成')
      await waitFor(() => expect(toastText()).toMatch(/网络/))
      await tap('完成')
    },
  ],
])('sends a change to the platform once, also when %s', async (_, save) => {
  await renameTo('新名字')
  const sent = bodiesAt(API.my.third.modifyProfile)
  await save()
  await seeItLeft()
  expect(sent).toEqual([expect.objectContaining({ displayName: '新名字' })])
})

it('leaves the platform what another phone has changed of the profile', async () => {
  await renameTo('新名字')
  // Changed after the page has loaded, so sending back the loaded values would undo it.
  Object.assign(account(), { nickName: 'cosy.light', summary: '灯' })
  await tap('完成')
  await seeItLeft()
  expect(account()).toMatchObject({ displayName: '新名字', nickName: 'cosy.light', summary: '灯' })
})

it('shows the profile as it was saved to who opens it before that is answered', async () => {
  await renameTo('新名字')
  const answer = holdNext(API.my.third.modifyProfile, 'request')
  await tap('完成')
  userBack()
  // This gives up the page, not the request already on its way, which still changes the name.
  await tap('直接退出')
  await seeItLeft()
  openProfile()
  await see('主力号')
  answer()
  // The page was opened with the old name and has to take over the saved one by itself.
  await see('新名字')
})

it('keeps no password of the account on the phone', async () => {
  await renameTo('新名字')
  back()
  await see('直接退出')
  // The draft exists at this moment, so a copy of the whole account in it would be found here.
  expect(JSON.stringify([{ ...localStorage }, { ...sessionStorage }])).not.toContain('Pass1')
})

it('has nothing to save before the account has come', async () => {
  back()
  server.failNext(API.my.third.detail + account().id, { code: 500 })
  open('pages/my/third/auth/tiktok/editNickName', { id: account().id })
  const retry = await see('重试')
  // Saving without the loaded account could store a name for nothing known, so the button comes
  // only after the retry.
  expect(page().queryByText('保存')).toBeNull()
  await userEvent.click(retry)
  await see('保存')
})
