/*
 * Tests the home page as a member meets it: lists for each platform, banners, ways to other pages,
 * adding products, and the guide and gift pack that may open by themselves. Before each test the
 * member is signed in, has a verified name and has no gift pack on offer, so nothing lies over the
 * page unless a test asks for it. The demo server's next answer can be replaced with failNext or
 * delayed with holdNext, which lets the tests put answers in an awkward order. What follows is
 * read from the page, the page stack, the session data and the paths asked for.
 */
import userEvent from '@testing-library/user-event'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { setLanguage } from '@/app/store'
import { API } from '@/config/api'
import { HOST } from '@/config/host'
import {
  clearLoginData,
  getMemberSale,
  getVerifyStatus,
  setLoginFlag,
  setVerifyStatus,
} from '@/config/session'
import { STORAGE } from '@/config/storage'
import { open, openTab, stack } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { userBack } from '@/platform/pages/start'
import { setStorageValue } from '@/platform/storage'
import { FaceResult } from '@/types/verify'
import { beSignedIn, openPage, page, pathsAsked, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, holdNext, server } from '@tests/server'

const HOME = 'pages/home/index'
const LIPSTICK = /丝绒雾面口红/
const TUMBLER = /大容量吸管保温杯/

const seeProduct = (title: RegExp) => waitFor(() => page().getByLabelText(title))

/**
 * While the menu is open, a platform's name can stand in it as well as on the page. Leaving out
 * the menu items keeps getByText from finding two matches, which would make it throw.
 */
const seePlatform = (name: string) =>
  waitFor(() => page().getByText(name, { ignore: '[role=menuitemradio]' }))

async function choosePlatform(from: string, to: string) {
  await userEvent.click(await seePlatform(from))
  await userEvent.click(await waitFor(() => page().getByRole('menuitemradio', { name: to })))
}

beforeEach(() => {
  beSignedIn()
  // Status 0 stands for a verified name here; the tests that set 1 get the question about
  // verification instead.
  setVerifyStatus(0)
  const [member] = server.world.members
  member!.detail.buySalePack = '0'
})

describe('home page', () => {
  it('gives way to the sign-in page, and asks for nothing, when nobody is signed in', async () => {
    clearLoginData()
    // Recording starts before the page opens, so that requests made during its start are seen too.
    const asked = pathsAsked()
    await openPage(HOME)
    await waitFor(() => expect(routes()).toEqual(['pages/common/login/index']))
    expect(asked).not.toContain(API.home.platformList)
  })

  it('shows the lists of the first platform, again after each return', async () => {
    await openPage(HOME)
    await seeProduct(LIPSTICK)
    await choosePlatform('Tiktok', 'Facebook')
    await seeProduct(TUMBLER)
    expect(page().queryByLabelText(LIPSTICK)).toBeNull()
    // Leaving for another tab and returning drops the choice of Facebook: the first platform and
    // its products are back.
    openTab('pages/my/index')
    openTab(HOME)
    await seeProduct(LIPSTICK)
    await seePlatform('Tiktok')
  })

  it('finds the picture of a platform whatever the case of its value', async () => {
    // failNext also serves to replace an answer with a good one. The value here is TikTok, while
    // the picture's file name is in lower case.
    server.failNext(API.home.platformList, { data: [{ dictLabel: 'Tiktok', dictValue: 'TikTok' }] })
    await openPage(HOME)
    const name = await seePlatform('Tiktok')
    expect(name.parentElement?.querySelector('img')?.getAttribute('src')).toBe('static/home/tiktok.png')
  })

  it('leaves a platform that is no longer offered', async () => {
    setStorageValue(STORAGE.platforms, [
      { dictLabel: 'Tiktok', dictValue: 'tiktok' },
      { dictLabel: 'Gone', dictValue: 'gone' },
    ])
    // With the server's list held back, the page must work from the stored one, where Gone can
    // still be chosen. Once the answer arrives without it, the page has to fall back to the first
    // platform and load its products.
    const release = holdNext(API.home.platformList)
    await openPage(HOME)
    await choosePlatform('Tiktok', 'Gone')
    await seePlatform('Gone')
    release()
    await seePlatform('Tiktok')
    await seeProduct(LIPSTICK)
  })

  it('shows nothing of a platform that was chosen before the last one', async () => {
    await openPage(HOME)
    await seeProduct(LIPSTICK)
    // Holds the answer for Instagram until Facebook's products are on the page. When the late
    // answer is let go, it must not replace them.
    const release = holdNext(API.home.hotSaleTop)
    await choosePlatform('Tiktok', 'Instagram')
    await choosePlatform('Instagram', 'Facebook')
    await seeProduct(TUMBLER)
    release()
    // Nothing on the page signals that an answer was ignored, so the test gives it a moment to do
    // harm before looking.
    await new Promise((resolve) => setTimeout(resolve, 20))
    expect(page().queryByLabelText(LIPSTICK)).toBeNull()
  })

  // Covers a refusal inside an answer, a failed HTTP status, and a failure of the platform list,
  // on which the product lists depend. In each case one tap on the first 重试 must bring the
  // products and leave no other 重试 behind.
  it.each([
    [API.home.hotSaleTop, { code: 500 }],
    [API.home.hotSaleTop, { status: 502 }],
    [API.home.platformList, { status: 502 }],
  ])('offers to load again when %s fails with %o', async (path, as) => {
    server.failNext(path, as)
    await openPage(HOME)
    await waitFor(() => page().getAllByText('重试'))
    await userEvent.click(page().getAllByText('重试')[0]!)
    await seeProduct(LIPSTICK)
    expect(page().queryByText('重试')).toBeNull()
  })

  it('follows the link of a banner, which leads to the membership where the server has none', async () => {
    server.failNext(API.home.getBannerImgInfoVO, { data: [] })
    await openPage(HOME, {}, 'en')
    // waitFor tries again when the promise is rejected, so the rejection here means "not yet"
    // rather than a failure.
    const banner = await waitFor(() => {
      const picture = document.querySelector('img[src="static/home/banner-en.png"]')
      return picture ?? Promise.reject(new Error('No banner yet'))
    })
    await userEvent.click(banner)
    expect(routes()).toEqual([HOME, 'pages/common/package/index'])
  })

  it('shows other banners once another language is chosen', async () => {
    await openPage(HOME)
    const see = (name: string) =>
      waitFor(() => expect(document.querySelector(`img[src$="/${name}.webp"]`)).not.toBeNull())
    await see('summer-zh')
    // The language changes both in the demo login and in the app. The page stays open, so the new
    // banner must come without another visit.
    demo().login.lang = 'en'
    setLanguage('en')
    await see('summer-en')
  })

  it('opens the feed with the tapped video', async () => {
    await openPage(HOME)
    await userEvent.click(await waitFor(() => page().getByLabelText('喝完咖啡杯沿一点都没沾')))
    const { route, query } = stack().at(-1)!
    expect(route).toBe('pages/home/ExplosiveVideoList/index')
    // The feed gets its start through one JSON text in the query: the tapped video, the list to
    // continue from and the title. Further fields are allowed.
    expect(JSON.parse(query.detail!)).toMatchObject({
      videoData: [{ videoPublishId: 8002 }],
      httpsApi: '/member/video/saleList',
      tabTitle: '爆卖视频',
    })
  })

  it('marks the way to the messages until they are read', async () => {
    const dot = () => document.querySelector('img[src="static/home/red-dot.png"]')
    await openPage(HOME)
    // The dot must be seen first, or its absence at the end would prove nothing.
    await waitFor(() => expect(dot()).not.toBeNull())
    await userEvent.click(page().getByAltText('消息列表'))
    await waitFor(() => expect(demo().messages.every(({ read }) => read)).toBe(true))
    userBack()
    await waitFor(() => expect(dot()).toBeNull())
  })

  it.each([
    [
      LIPSTICK,
      'pages/product/detail/index',
      { id: '5002', dId: '202', t: '丝绒雾面口红 不沾杯 持妆12小时', p: '3.87' },
    ],
    [/^已获得佣金/, 'pages/send/effect/index', { vId: '88' }],
  ])('leads from %s to %s', async (text, route, query) => {
    await openPage(HOME)
    // The product is found by its label and the commission by its text. getAllByText throws while
    // neither is there, which makes waitFor try again.
    await userEvent.click(await waitFor(() => page().queryByLabelText(text) ?? page().getAllByText(text)[0]!))
    expect(stack().at(-1)).toEqual({ route, query })
  })

  it.each([
    ['立即制作视频', 'pages/video/guide'],
    ['立即带货', 'pages/send/index'],
    ['立即制作', 'pages/video/guide'],
  ])('starts with "%s" what a block lacks, for members with a verified name', async (button, route) => {
    await openPage(HOME)
    // The blocks on this platform are empty, so they show the buttons tried here in place of a
    // list.
    await choosePlatform('Tiktok', 'Snapchat')
    setVerifyStatus(1)
    await tap(button)
    await see('为了保证您的权益，请进行实名认证')
    await tap('取消')
    expect(routes()).toEqual([HOME])
    setVerifyStatus(0)
    await tap(button)
    // The target is the sole entry on the stack, so it takes the place of the home page instead of
    // lying over it.
    expect(routes()).toEqual([route])
  })

  it('leaves a member alone who looks at another tab before the server tells that the name is verified', async () => {
    await openPage(HOME)
    await choosePlatform('Tiktok', 'Snapchat')
    await see('立即带货')
    // The app still holds the name as unverified, while the server will answer that it has passed.
    // The tap therefore has to ask first, and that answer is held until the member is on another
    // tab.
    setVerifyStatus(1)
    server.failNext(API.common.face.query, { data: FaceResult.passed })
    const release = holdNext(API.common.face.query)
    await tap('立即带货')
    openTab('pages/my/index')
    release()
    // The new status shows that the answer was taken in. After that, the short wait leaves time
    // for a late change of page, which must not come.
    await waitFor(() => expect(getVerifyStatus()).toBe(0))
    await new Promise((resolve) => setTimeout(resolve, 20))
    expect(routes()).toEqual(['pages/my/index'])
  })

  it('looks for the companion app, and offers its download where it is missing', async () => {
    setStorageValue(STORAGE.userId, '1001')
    // Both ways out are replaced, so the test stays where it is. As nothing opens in answer to the
    // address, the page must conclude that the app is missing and offer the download.
    const follow = vi.spyOn(location, 'href', 'set').mockReturnValue()
    const openWindow = vi.spyOn(window, 'open').mockReturnValue(window)
    await openPage(HOME)
    await tap('人气直播')
    await tap('去直播')
    // The member's id comes from storage; of t, just the thirteen digits are checked, as its value
    // differs from run to run.
    expect(follow).toBeCalledWith(expect.stringMatching(/^ostravine:\/\/\/\?quvimoraMemberId=1001&t=\d{13}$/))
    await see('未检测到Ostravine，是否前往下载？')
    await tap('确定')
    await waitFor(() => expect(openWindow).toBeCalledWith(HOST.liveAppPage))
  })

  it('deletes a release after a question', async () => {
    await openPage(HOME)
    await see('睡前仪式感：小兔子拍拍灯')
    await userEvent.click(page().getAllByLabelText('更多')[0]!)
    await userEvent.click(await waitFor(() => page().getByRole('menuitem', { name: '删除' })))
    await tap('确定删除')
    await waitFor(() => expect(page().queryByText('睡前仪式感：小兔子拍拍灯')).toBeNull())
    expect(toastText()).toBe('删除成功')
    // The release is gone on the server too, not merely hidden on the page.
    expect(demo().releases.map(({ id }) => id)).not.toContain(88)
  })
})

describe('adding a product with a high commission', () => {
  const addMarks = () => page().queryAllByLabelText('确定添加')

  it('is for members with a verified name', async () => {
    setVerifyStatus(1)
    await openPage(HOME)
    await tap('高佣商品')
    await waitFor(() => expect(addMarks()).not.toEqual([]))
    await userEvent.click(addMarks()[0]!)
    await see('为了保证您的权益，请进行实名认证')
    // The question about the name comes instead of the one about adding, not on top of it.
    expect(page().queryByText('确认添加该商品到我的商品库吗？')).toBeNull()
  })

  it('marks it as added when the server has taken it', async () => {
    await openPage(HOME)
    await tap('高佣商品')
    await waitFor(() => expect(addMarks()).not.toEqual([]))
    const before = addMarks().length
    // The size is noted as a number, since the selection itself grows when the product is added.
    const had = demo().selection.size
    await userEvent.click(addMarks()[0]!)
    await see('确认添加该商品到我的商品库吗？')
    await tap('确定添加')
    await waitFor(() => expect(toastText()).toBe('添加成功'))
    expect(demo().selection.size).toBe(had + 1)
    await waitFor(() => expect(addMarks()).toHaveLength(before - 1))
  })
})

describe('what the home page says to new members', () => {
  const sale = () => demo().detail

  it('walks through the guide, then offers the gift pack at the next visit', async () => {
    // Guide and gift pack are both due. The guide has to come first, and the gift pack waits for
    // the next visit, which the change of tabs below brings about.
    sale().buySalePack = '1'
    setLoginFlag('1')
    await openPage(HOME)
    for (const step of [/^第一步/, /^第二步/, /^第三步/, /^第四步/]) {
      await see(step)
      await tap('下一步')
    }
    await see('最后，您只要等着收佣金就好啦！')
    // Watching again starts over at the first step, and the guide can be closed from there without
    // walking through it.
    await tap('再看一遍')
    await see(/^第一步/)
    await tap('关闭教程')
    await waitFor(() => expect(page().queryByText(/^第一步/)).toBeNull())

    openTab('pages/my/index')
    openTab(HOME)
    const buy = await waitFor(() => page().getByAltText('立即购买'))
    await userEvent.click(buy)
    expect(routes()).toEqual([HOME, 'pages/common/gift/index'])
  })

  it('offers the gift pack at once in a browser, which has no update to install', async () => {
    sale().buySalePack = '1'
    // The server names a far higher version, yet no update notice may appear or keep the gift pack
    // waiting.
    server.failNext(API.common.appVersion, { data: { latestVersion: '99.0.0' } })
    await openPage(HOME)
    await waitFor(() => page().getByAltText('立即购买'))
    expect(page().queryByText('更新提示')).toBeNull()
  })

  it('offers no gift pack while the server refuses to tell whether the member has it', async () => {
    server.failNext(API.my.detail, { code: 500 })
    await openPage(HOME)
    await waitFor(() => expect(toastText()).toContain('服务器繁忙'))
    expect(page().queryByAltText('立即购买')).toBeNull()
  })

  it('keeps the guide while a page lies over it, and closes it with the phone’s back key', async () => {
    setLoginFlag('1')
    await openPage(HOME)
    await see(/^第一步/)
    open('pages/message/index')
    // The first back takes away the page on top and leaves the guide standing. The second one
    // closes the guide itself.
    userBack()
    expect(routes()).toEqual([HOME])
    await see(/^第一步/)
    userBack()
    await waitFor(() => expect(page().queryByText(/^第一步/)).toBeNull())
  })

  it('does not offer the gift pack over the question that closes it, when the app comes back', async () => {
    sale().buySalePack = '1'
    await openPage(HOME)
    // Declining the gift pack leads to a question on how long to keep it away, and that question
    // is what must survive the return of the app.
    await userEvent.click(await waitFor(() => page().getByLabelText('取消')))
    await see('永久关闭')
    // Recording starts after the page has loaded, so a request for the member's details can only
    // stem from the return to the front.
    const asked = pathsAsked()
    setInFront(false)
    setInFront(true)
    await waitFor(() => expect(asked).toContain(API.my.detail))
    await new Promise((resolve) => setTimeout(resolve, 20))
    expect(page().queryByAltText('立即购买')).toBeNull()
    await see('永久关闭')
  })

  it('does not offer the gift pack over a menu that was opened meanwhile', async () => {
    sale().buySalePack = '1'
    // Holds the answer that would open the gift pack until the platform menu is open.
    const release = holdNext(API.my.detail)
    await openPage(HOME)
    await userEvent.click(await seePlatform('Tiktok'))
    release()
    // The stored sale data prove that the answer has arrived, so the missing offer is due to the
    // open menu and not to a slow server.
    await waitFor(() => expect(getMemberSale()).toMatchObject({ buySalePack: '1' }))
    expect(page().queryByAltText('立即购买')).toBeNull()
  })

  it('leaves the member alone after an answer about the gift pack that was lost', async () => {
    sale().buySalePack = '1'
    // With a 502 nobody knows whether the choice was saved. The question closes nonetheless,
    // unlike after the plain refusal in the next test, where it stays for another try.
    server.failNext(API.common.gift.updateStatus(2), { status: 502 })
    await openPage(HOME)
    await userEvent.click(await waitFor(() => page().getByLabelText('取消')))
    await tap('永久关闭')
    await waitFor(() => expect(toastText()).not.toBe(''))
    await waitFor(() => expect(page().queryByText('永久关闭')).toBeNull())
  })

  it.each([
    ['永久关闭', '2'],
    ['本周不再提醒', '1'],
  ])('keeps the gift pack away after "%s", once the server knows', async (choice, viewTips) => {
    sale().buySalePack = '1'
    server.failNext(API.common.gift.updateStatus(Number(viewTips)), { code: 500 })
    await openPage(HOME)
    await userEvent.click(await waitFor(() => page().getByLabelText('取消')))
    await tap(choice)
    await waitFor(() => expect(toastText()).not.toBe(''))
    // The refused choice has not reached the member's data, and the question is still open, so the
    // same button can be tapped again.
    expect(sale().viewTips).toBe('0')
    await tap(choice)
    await see('可以在我的个人中心重新购买入驻礼包哦～')
    expect(sale().viewTips).toBe(viewTips)
    await tap('确认并关闭')

    const asked = pathsAsked()
    openTab('pages/my/index')
    openTab(HOME)
    // The request for unread messages marks that the home page is active again. If the member's
    // details were still wanted, they would be asked for around then; after a short wait they must
    // not have been.
    await waitFor(() => expect(asked).toContain(API.message.noReadCount))
    await new Promise((resolve) => setTimeout(resolve, 20))
    expect(asked).not.toContain(API.my.detail)
  })
})
