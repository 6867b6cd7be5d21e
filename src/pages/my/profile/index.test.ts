/*
 * Drives the profile page and the forms it opens as a member would, then compares what is on
 * screen with the record that the simulated server holds. Writing straight into `detail()` plays a
 * change made on another phone, which the open page cannot know of until it asks again. A failure
 * set with `failNext` hits one request, so the same tap repeated afterwards shows whether the page
 * kept enough to go on.
 */
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { STORAGE, UNSAVED } from '@/config/storage'
import { open, stack } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { googleSignIn, wechatCode } from '@/platform/signIn'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import {
  beSignedIn,
  bodiesAt,
  fill,
  openPage,
  page,
  pickFile,
  reopenPage,
  routes,
  see,
  tap,
  toastText,
  typeCode,
  waitFor,
} from '@tests/app'
import { demo, holdNext, loseAnswer, server, setOffline } from '@tests/server'

// The providers' own apps and screens, which only a phone has.
vi.mock('@/platform/signIn')

const PROFILE = 'pages/my/profile/index'
const detail = () => demo().detail
/**
 * Undefined while the row has no picture, so checks on it right after opening have to wait.
 */
const avatar = () => page().getByText('头像').closest('button')?.querySelector('img')?.src

beforeEach(() => {
  beSignedIn()
  // The rows for phone, mailbox and outside accounts depend on this flag; the test of a server
  // without codes turns it off again.
  setStorageValue(STORAGE.isVrq, true)
})

describe('the phone number', () => {
  it('changes after a code to the bound one and another to the new one, and without an answer no step is passed', async () => {
    await openPage(PROFILE)
    await tap('手机号码')
    await see('当前绑定的手机号为+86-138****8000')
    await tap('更换')
    await see('已向您手机尾号8000发送验证码')
    // With no answer the check of the code cannot succeed, so the step has to stay at `current`.
    // The typed code is kept, which is why a tap on 下一步 is enough once the connection is back.
    setOffline(true)
    await typeCode()
    await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
    await see('输入原手机短信验证码')
    setOffline(false)
    await tap('下一步')
    // Ten digits, one short of a number, so the form refuses it before any code is sent.
    await fill('请输入手机号码', '1390013900')
    await tap('下一步')
    expect(toastText()).toBe('请正确输入手机号码')
    await fill('请输入手机号码', '13900139000')
    await tap('下一步')
    await see('已向您手机尾号9000发送验证码')
    // Fails the binding itself, after the new code has been accepted. `isBound` stays false, so
    // the tap on 确定 below runs the whole of `bind` again.
    server.failNext(API.my.binding.account, { code: 500 })
    await typeCode()
    await waitFor(() => expect(toastText()).toMatch(/繁忙/))
    expect(detail().phonenumber).toBe('13800138000')
    await tap('确定')
    await waitFor(() => expect(toastText()).toBe('操作成功'))
    expect(detail().phonenumber).toBe('13900139000')
  })

  it.each([{}, { n: '13900139000' }])('is not changed by an address that calls it %o', async (query) => {
    await openPage('pages/my/profile/chagePhone', query)
    await see('13800138000')
    expect(routes()).toEqual([PROFILE])
    // No code may go out for a number that merely stands in the address: the page was not led to,
    // so it gives way to the profile.
    expect(server.world.codes).toEqual([])
  })

  it('is not taken for unbound because a reply was empty or did not come', async () => {
    await openPage(PROFILE)
    await see('13800138000')
    // `stillWith` returns nothing when the details are the same object as before or their number
    // differs, so neither an empty reply nor a failed one may open the form.
    server.failNext(API.my.detail, { data: {} })
    await tap('手机号码')
    server.failNext(API.my.detail, { code: 500 })
    await tap('手机号码')
    await waitFor(() => expect(toastText()).toMatch(/繁忙/))
    expect(routes()).toEqual([PROFILE])
    await see('13800138000')
  })
})

describe('an outside sign-in', () => {
  it('that is the only way in is unbound once a mailbox is bound', async () => {
    // Leaves WeChat as the only binding, so it cannot be given up before another is made. With no
    // mailbox bound, the form starts at the new address and asks for one code instead of two.
    Object.assign(detail(), { phonenumber: '', email: '', googleAuth: undefined })
    await openPage(PROFILE)
    await tap('微信账号')
    await tap('去绑定')
    await fill('请输入邮箱', 'new.example')
    await tap('下一步')
    expect(toastText()).toBe('请正确输入邮箱')
    await fill('请输入邮箱', 'new@shop.example')
    await tap('下一步')
    await see('已向您邮箱尾号@shop.example发送验证码')
    server.failNext(API.my.binding.delete, { code: 500 })
    // Taken before the code is typed and read at the end: the list fills as requests arrive.
    const bindings = bodiesAt(API.my.binding.account)
    await typeCode()
    await waitFor(() => expect(toastText()).toMatch(/繁忙/))
    // Half of the work is done here: the mailbox is bound, but the refused removal has left WeChat
    // in place.
    expect(detail()).toMatchObject({ email: 'new@shop.example', wechatAuth: {} })
    await tap('确定')
    await see('new@shop.example')
    expect(page().getAllByText('未绑定')).toHaveLength(2)
    // A single request shows that the second 确定 did not bind the mailbox again. `isBound` was
    // already true, so only `finish` was repeated.
    expect(bindings).toEqual([{ bindingType: 2, email: 'new@shop.example' }])
  })

  it('is unbound after a question, which stays when the server refuses', async () => {
    await openPage(PROFILE)
    await tap('微信账号')
    await see('确认解绑？')
    server.failNext(API.my.binding.delete, { code: 500 })
    await tap('确认')
    await waitFor(() => expect(toastText()).toMatch(/繁忙/))
    // Tapped without opening the question again, which works only if the refusal left it on
    // screen.
    await tap('确认')
    await see('未绑定')
    expect(detail().wechatAuth).toBeUndefined()
  })

  it('is bound with its provider, and a failure of Google is explained', async () => {
    Object.assign(detail(), { wechatAuth: undefined, googleAuth: undefined })
    vi.mocked(wechatCode).mockResolvedValue('wechat-new')
    vi.mocked(googleSignIn).mockRejectedValue({})
    await openPage(PROFILE)
    await tap('微信账号')
    // The one left is Google, since the phone and the mailbox of the demo member are bound.
    await waitFor(() => expect(page().getAllByText('未绑定')).toHaveLength(1))
    expect(detail().wechatAuth?.id).toBe('wechat-new')
    await tap('谷歌账号')
    await see(/GooglePlay/)
  })
})

it.each([
  ['手机号码', { phonenumber: '13900139000' }, '13900139000'],
  ['邮箱', { email: 'new@shop.example' }, 'new@shop.example'],
  ['微信账号', { wechatAuth: undefined }, '未绑定'],
])(
  'a tap on %s shows what another phone has changed meanwhile, and does nothing else',
  async (row, news, now) => {
    await openPage(PROFILE)
    const shown = (await see(row)).closest('button')!
    // Changed after the page has loaded, so the tap compares the old binding with a different one
    // and `stillWith` gives nothing to act on.
    Object.assign(detail(), news)
    shown.click()
    await waitFor(() => expect(shown.textContent).toBe(row + now))
    // Lets work that was queued behind the reply run first; otherwise the two checks for nothing
    // having happened could pass too early.
    await new Promise((resolve) => setTimeout(resolve))
    expect(page().queryByText('更换')).toBeNull()
    expect(wechatCode).not.toHaveBeenCalled()
  },
)

it('a server that knows no codes gets no such rows', async () => {
  setStorageValue(STORAGE.isVrq, false)
  detail().userType = '2'
  await openPage(PROFILE)
  await see('demo')
  // Compares the complete list in order, so a row for a phone, mailbox or outside account would
  // fail it wherever it stood.
  expect(
    page()
      .getAllByRole('button')
      .map(({ textContent }) => textContent),
  ).toEqual([
    expect.any(String),
    '头像',
    '昵称小莫 Momo',
    'Quvimora平台服务协议',
    '隐私政策',
    '注销账户',
    expect.stringMatching(/^当前版本号V\d/),
    '退出登录',
  ])
})

it('a nickname of eight characters at most is saved, and a refused one can be changed', async () => {
  await openPage(PROFILE)
  await tap('昵称')
  await fill('请输入昵称', '')
  await tap('保存')
  expect(toastText()).toBe('请输入昵称')
  // Nine characters, of which the field keeps the first eight: 12345678 is what gets saved.
  await fill('请输入昵称', '123456789')
  server.failNext(API.my.save, { code: 500 })
  await tap('保存')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  await tap('保存')
  await see('12345678')
  expect(routes()).toEqual([PROFILE])
})

it('a nickname that is saved slowly shows also where the old one stands in its field by then', async () => {
  await openPage(PROFILE)
  await tap('昵称')
  await fill('请输入昵称', '小灯')
  // Keeps the save waiting until `answer()` is called, so the member can leave the form and open
  // it again in between.
  const answer = holdNext(API.my.save, 'request')
  await tap('保存')
  userBack()
  await tap('昵称')
  const field = () => page().getByPlaceholderText<HTMLInputElement>('请输入昵称').value
  // The reopened field must first hold the old name; without this wait the last check would not
  // prove that the late answer changed it.
  await waitFor(() => expect(field()).toBe('小莫 Momo'))
  answer()
  await waitFor(() => expect(field()).toBe('小灯'))
})

it('a nickname outlives a reload also where another phone had changed the one that it takes the place of', async () => {
  await openPage(PROFILE)
  await see('小莫 Momo')
  detail().nickName = '小灯'
  await tap('昵称')
  const field = () => page().findByPlaceholderText<HTMLInputElement>('请输入昵称')
  await waitFor(async () => expect((await field()).value).toBe('小灯'))
  await fill('请输入昵称', '小灯笼')
  // Plays a reload by opening the form again with the query it had. The text typed must win over
  // 小灯, the name the server holds.
  await reopenPage('pages/my/profile/editNickName', stack().at(-1)?.query)
  expect((await field()).value).toBe('小灯笼')
})

it('a refused avatar leaves the one before', async () => {
  await openPage(PROFILE)
  await waitFor(() => expect(avatar()).toMatch(/momo/))
  server.failNext(API.my.saveAvatar, { code: 500 })
  await tap('头像')
  await pickFile('picture', 'me.png')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  expect(avatar()).toMatch(/momo/)
  await tap('头像')
  await pickFile('picture', 'me.png')
  // Its own reply tells the new one.
  server.failNext(API.my.detail, { code: 500 })
  await waitFor(() => expect(avatar()).toMatch(/files.*avatar/))
})

it('signs out only when the server has, and then leaves nothing of the forms that were open', async () => {
  await openPage('pages/product/editAddress/index')
  // Leaves an unsaved draft on a page below the profile, which gives the sign-out something to
  // clear.
  await fill('请使用真实姓名', '周小川')
  open(PROFILE)
  server.failNext(API.my.logout, { code: 500 })
  await tap('退出登录')
  await waitFor(() => expect(toastText()).toMatch(/繁忙/))
  expect(routes().at(-1)).toBe(PROFILE)
  // A refused sign-out keeps the member signed in, so the draft must survive it too.
  expect(getStorageValue(UNSAVED)).not.toBe('')
  await tap('退出登录')
  await waitFor(() => expect(routes()).toEqual(['pages/common/login/index']))
  expect(server.world.sessions.size).toBe(0)
  expect(getStorageValue(UNSAVED)).toBe('')
})

it('leaves nothing of these forms either where the answer to the sign-out was lost', async () => {
  await openPage('pages/product/editAddress/index')
  await fill('请使用真实姓名', '周小川')
  open(PROFILE)
  // The server may have ended the session although the member is told of a bad connection. The
  // second tap must still reach the sign-in page and clear the draft.
  loseAnswer(API.my.logout)
  await tap('退出登录')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  await tap('退出登录')
  await waitFor(() => expect(routes()).toEqual(['pages/common/login/index']))
  expect(getStorageValue(UNSAVED)).toBe('')
})
