/*
 * Drives matrix tasks, in which one set of shots becomes videos for several accounts, from the
 * choice of goods to publication. Taps change the page, and the tests then compare the task, its
 * accounts, shots, videos and the wallet in the server's world. Between the steps they reload,
 * leave, lose answers or switch to another tab or phone. The helpers act on member.page, so a test
 * with several pages has to set it before each turn.
 */
import { expect, it } from 'vitest'
import {
  member,
  newPhone,
  reachServer,
  reloadBeforeAnswer,
  reopenTask,
  settlePrivacy,
  signIn,
  tap,
  tapGrey,
} from './member'

it('begins a matrix task with a product and accounts, which outlive a reload, and goes on with it later', async () => {
  const { page, site } = member
  const demo = site.api.world.members[0]!
  demo.login.verifyStatus = 0
  await signIn()
  await tap('关闭教程')
  await tap('制作视频')
  await tap('矩阵制作')
  await tap('带货视频')
  await tap('点击添加选品')
  await page.getByRole('checkbox', { name: /耳机/ }).tap()
  // The phone ends the app while the member compares prices elsewhere.
  await page.reload()
  // A tick that was not yet confirmed is gone after the reload and has to be set again. Once
  // added, the product survives the next reload.
  await page.getByRole('checkbox', { name: /耳机/ }).tap()
  await tap('添加')
  await page.getByText('选品商品').waitFor()
  await page.reload()
  await tap('下一步')

  await page.getByRole('checkbox', { name: '主力号' }).tap()
  await page.reload()
  await page.getByRole('checkbox', { name: '主力号', checked: true }).waitFor()
  await page.getByRole('checkbox', { name: 'cosy.corner.deals' }).tap()
  await tap('下一步')
  await page.waitForURL(/matrix\/setCamera/)
  const [task] = demo.mixCutTasks
  expect(task?.record).toMatchObject({ step: 2, publishType: 1, productPublishId: 5004 })
  expect(task?.accounts.map(({ shortVideoAccountId }) => shortVideoAccountId)).toEqual([601, 602])

  // Going back visits the steps in reverse order, one page for each step.
  for (const route of [/matrix\/accounts/, /matrix\/setTakeGoods/, /video\/guide/]) {
    await page.goBack()
    await page.waitForURL(route)
  }
  await tap('查看历史')
  await page.getByRole('tab', { name: '矩阵制作' }).tap()
  await tap('未命名')
  await page.waitForURL(`**cutId=${task?.id}`)
  await page.getByText('点击添加选品').waitFor()
})

it('fills the shots of a matrix task, though a save is lost and the app ends, and gives it texts and a voice', async () => {
  const { page, site } = member
  const task = site.api.world.members[0]!.mixCutTasks.find(({ id }) => id === 702)!
  task.shots = []
  await signIn()
  await page.goto(`${site.address}#/pages/video/matrix/setCamera/index?cutId=${task.id}`)
  const text = page.getByPlaceholder('请输入...')
  // The save is stopped before it reaches the server, so the text exists on the phone alone.
  await page.route('**/shot/update', (route) => route.abort())
  await text.fill('出门前三秒，喷一下就好。')
  await page.getByText('网络连接失败，请检查后重试').waitFor()
  await page.unroute('**/shot/update')
  await page.reload()
  await expect.poll(() => text.inputValue()).toBe('出门前三秒，喷一下就好。')
  // Nobody types again after the reload: the phone has to restore the text and also send what the
  // server never got.
  await expect.poll(() => task.shots[0]?.shotText).toBe('出门前三秒，喷一下就好。')

  await tap('点击添加视频')
  await page.getByRole('button', { name: '小风扇 街头实拍' }).tap()
  await tap('素材库')
  await page.getByRole('checkbox').first().tap()
  await tap('确定')
  await page.waitForURL(/matrix\/setCamera/)
  // One clip comes from the videos and one from the library, and the second choice must not
  // replace the first.
  await expect.poll(() => task.shots[0]?.mixCutShotStuffList?.length).toBe(2)

  await tap('矩阵文案')
  await page.getByPlaceholder('请输入引导信息').fill('夏天的香水')
  await tap('开始写作')
  // The button says that it is at work until all texts are there.
  await page.getByText('开始写作').waitFor()
  await page.reload()
  await tap('保存')
  await page.waitForURL(/matrix\/setCamera/)
  expect(task.shots[0]?.mixCutShotTextList?.every(({ mixCutText }) => mixCutText)).toBe(true)

  await tap('下一步')
  await tap('奥利维亚')
  await tap('下一步')
  await tap('确定')
  await page.waitForURL(/matrix\/lists/)
  expect(task.record).toMatchObject({ step: 4, status: '4' })
})

it('leads from the goods to the published videos, left after each step, and is paid once', async () => {
  const { page, site } = member
  const demo = site.api.world.members[0]!
  demo.login.verifyStatus = 0
  await signIn()
  await page.goto(`${site.address}#/pages/video/guide`)
  await tap('矩阵制作')
  await tap('引流视频')
  await tap('下一步')
  await page.waitForURL(/matrix\/accounts/)

  // Leaving here and opening the task again by its name shows that each finished step was stored.
  // The same is done after the accounts and after the shots, each time walking forward from the
  // start.
  await reopenTask('未命名')
  await tap('下一步')
  for (const name of ['主力号', 'cosy.corner.deals']) await page.getByRole('checkbox', { name }).tap()
  await tap('下一步')
  await page.waitForURL(/matrix\/setCamera/)

  await reopenTask('未命名')
  await tap('下一步')
  await page.getByRole('checkbox', { name: '主力号', checked: true }).waitFor()
  await tap('下一步')
  await page.getByPlaceholder('请输入...').fill('朋友来家里，第一眼就问我这是在哪儿买的。')
  await tap('下一步')
  await page.waitForURL(/matrix\/setTimbre/)

  await reopenTask('未命名')
  await tap('下一步')
  await page.getByRole('checkbox', { name: '主力号', checked: true }).waitFor()
  await tap('下一步')
  // The text typed before leaving has 20 characters with its punctuation, so this count shows that
  // it came back with the task.
  await page.getByText('20 / 720').waitFor()
  await tap('下一步')
  await tap('热情带货')
  await tap('露比')
  await tap('下一步')
  await page.getByPlaceholder('输入标题').fill('周末市集')
  await tap('确定')
  await page.waitForURL(/matrix\/lists/)

  await reopenTask('周末市集')
  const task = demo.mixCutTasks[0]!
  const had = demo.wallet.digitalCoinBalance
  // The payment reaches the server, but its answer is thrown away, so the phone cannot know that
  // it has paid. This happens once; a further request would go through.
  await page.route(/order\/pay\/[^/]+\/4$/, (route) => reachServer(route).then(() => route.abort()), {
    times: 1,
  })
  await tap('确认')
  await tap('本次确认')
  await page.waitForURL(/video\/index/)
  const price = site.api.world.orders.at(-1)!.price.shouldBalancePrice
  // The balance may fall by one price only, even though the answer was lost. The two accounts give
  // two videos.
  expect([had - demo.wallet.digitalCoinBalance, task.videos.length]).toEqual([price, 2])

  // The server is done at once.
  for (const video of task.videos) Object.assign(video, { begins: 0, ends: 1 })
  await reopenTask('周末市集')
  await page.getByText('未发布').first().waitFor()
  await tap('发布')
  await tap('确认')
  // Publishing from the opened task takes one video and leaves the other for the scheduled
  // publication below.
  await expect.poll(() => task.videos.filter(({ publication }) => publication).length).toBe(1)

  await page.goto('about:blank')
  await page.goto(`${site.address}#/pages/video/index`)
  await page.getByRole('tab', { name: '矩阵制作' }).tap()
  await page.getByRole('article').filter({ hasText: '周末市集' }).getByText('发布', { exact: true }).tap()
  for (const place of [0, 1]) {
    await page
      .getByRole('tab', { name: /tiktok|instagram/ })
      .nth(place)
      .tap()
    await page.getByPlaceholder('请输入').nth(place).fill('周末一起来逛')
  }
  await tap('定时发布')
  await tap('设置闹铃')
  await tap('确定')
  await tap('下一步')
  await settlePrivacy({ onTikTok: 2 })
  await page.waitForURL(/video\/index/)
  // The first day that can be chosen is tomorrow.
  const isLater = task.videos.map(({ publication }) => publication!.at > Date.now() + 60 * 60 * 1000)
  // One video was published at once and the other is set for more than an hour ahead. Sorting puts
  // false before true, so it does not matter which video was which.
  expect(isLater.sort()).toEqual([false, true])
})

it('publishes a whole task once, whatever becomes of the answer and in how many tabs', async () => {
  const { context, page, site } = member
  const demo = site.api.world.members[0]!
  demo.login.verifyStatus = 0
  await signIn()
  const path = '/mix/cut/update/publish/new'
  let sent = 0
  // Listening on the context counts the requests of both tabs, and goes on counting after a
  // reload.
  context.on('request', (request) => {
    if (request.method() === 'POST' && request.url().endsWith(path)) sent++
  })

  const other = await context.newPage()
  const turnTo = async (tab: typeof page) => {
    member.page = tab
    // The browser draws those behind others only now and then.
    await tab.bringToFront()
  }
  // Both tabs are filled in before either publishes, so each holds a complete form that it could
  // send.
  for (const tab of [other, page]) {
    await turnTo(tab)
    await tab.goto(`${site.address}#/pages/video/index?type=2&status=2`)
    await tap('口红三色混剪')
    await tab.getByText('单独编辑').first().tap()
    await tab.getByPlaceholder('请输入').first().fill('今晚早点睡')
  }
  const publish = async () => {
    await tap('下一步')
    await settlePrivacy({ onTikTok: 1 })
  }
  // The page that was turned to last, the first tab, sends the task and is reloaded before it
  // hears the outcome.
  await reloadBeforeAnswer(`**${path}`, publish)
  for (const tab of [other, page]) {
    await turnTo(tab)
    await publish()
    await tab.waitForURL(/pages\/video\/index/)
  }
  // Both tabs went through publishing again after the first attempt, yet neither may send a second
  // request.
  expect(sent).toBe(1)
  const { publications } = demo.releases[0]!
  expect(publications.map(({ accountId, desc }) => [accountId, desc])).toEqual([
    [601, '今晚早点睡'],
    [608, '今晚早点睡'],
  ])
})

it('has in the paid videos what was done on two phones at once, and nothing that was undone', async () => {
  const { page, site } = member
  const demo = site.api.world.members[0]!
  const task = demo.mixCutTasks.find(({ id }) => id === 697)!
  // Cuts the list down to its first account, so that the other phone has one to add.
  task.accounts.length = 1
  const otherPhone = await newPhone()
  const other = await otherPhone.newPage()
  await other.goto(site.address)
  for (const phone of [other, page]) {
    member.page = phone
    await signIn()
    await phone.goto(`${site.address}#/pages/video/matrix/accounts/index?cutId=${task.id}`)
    // Both phones have to show the task with one account before either changes it. Otherwise the
    // second would load the new state and there would be nothing to bring together.
    await phone.getByRole('checkbox', { name: '主力号', checked: true }).waitFor()
  }
  const texts = (phone: typeof page) => phone.locator('.page:not(.covered)').getByPlaceholder('请输入...')

  member.page = other
  await other.getByRole('checkbox', { name: 'cosy.corner.deals' }).tap()
  await tap('下一步')
  await texts(other).first().waitFor()
  member.page = page
  await tap('下一步')
  await texts(page).first().waitFor()
  // This phone loaded the task before 602 was added. Going on from there must not write its older
  // list over the new one.
  expect(task.accounts.map(({ shortVideoAccountId }) => shortVideoAccountId)).toEqual([601, 602])

  const [first, second] = task.shots
  const before = second!.shotText!
  await texts(other).first().fill('天黑以后，它自己会亮起来。')
  await expect.poll(() => first!.shotText).toBe('天黑以后，它自己会亮起来。')
  // The other phone has changed the text of this shot, and this one changes its length. The text
  // is compared again at the end, so saving the length must not bring back the old words.
  await page.locator('.van-slider').first().tap()
  await expect.poll(() => first!.shotTime).toBeGreaterThan(20)
  // The server takes this text, but the phone is told that the save failed.
  await page.route('**/shot/update', (route) => reachServer(route).then(() => route.abort()), { times: 1 })
  await texts(page).nth(1).fill('这一句不要了，还是原来的好。')
  await page.getByText('网络连接失败，请检查后重试').waitFor()
  expect(second!.shotText).toBe('这一句不要了，还是原来的好。')
  // Typing the old words again has to be sent as well. If the phone took them for what the server
  // still holds, the unwanted line would end up in the video.
  await texts(page).nth(1).fill(before)

  // Each writes for one of the two accounts.
  for (const phone of [other, page]) {
    await phone.getByText('矩阵文案').first().tap()
    await phone.getByText('文案2', { exact: true }).waitFor()
  }
  member.page = other
  await texts(other).last().fill('我的小号也想要这样的一盏灯。')
  await tap('保存')
  await other.waitForURL(/matrix\/setCamera/)
  member.page = page
  await texts(page).first().fill('大家好，今天来看一盏蘑菇灯。')
  // It learns then that nothing is missing any more.
  await tapGrey('保存')
  await tap('保存')
  await page.waitForURL(/matrix\/setCamera/)

  await tap('下一步')
  await tap('热情带货')
  await tap('露比')
  await tap('下一步')
  await tap('确定')
  await page.waitForURL(/matrix\/lists/)
  await tap('确认')
  await tap('本次确认')
  await page.waitForURL(/video\/index/)
  expect(task.videos).toHaveLength(2)
  expect(task.shots.map(({ shotText }) => shotText)).toEqual(['天黑以后，它自己会亮起来。', before])
  // Finds the text of the first shot for each account by the account's id, in the order of the
  // accounts. The first line came from this phone and the second from the other, so neither save
  // may drop the other's.
  const said = task.accounts.map(
    ({ id }) => first!.mixCutShotTextList!.find((text) => text.mixCutAccountId === id)?.mixCutText,
  )
  expect(said).toEqual(['大家好，今天来看一盏蘑菇灯。', '我的小号也想要这样的一盏灯。'])
  await otherPhone.close()
})
