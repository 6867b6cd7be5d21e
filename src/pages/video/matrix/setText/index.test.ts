import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { open } from '@/platform/pages'
import { userBack } from '@/platform/pages/start'
import { setEndInView } from '@tests/intersection'
import { languages } from '@dev-server/seed/languages'
import { beSignedIn, bodiesAt, fill, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { demo, holdNext, server } from '@tests/server'
import AITexTComponent from './parts/AITexTComponent.vue'

const TEXTS = 'pages/video/matrix/setText/index'
const BEFORE = 'pages/common/questons/index'
const PERFUME = 702

const task = () => demo().mixCutTasks.find(({ id }) => id === PERFUME)!
const shot = () => task().shots[0]!
const said = () => shot().mixCutShotTextList!.map(({ mixCutText }) => mixCutText)
const fields = () => page().getAllByPlaceholderText('请输入...') as HTMLTextAreaElement[]
const { aiText } = API.video.text

async function openTexts(last = '文案3') {
  await openPage(BEFORE)
  open(TEXTS, { cutId: PERFUME, shotId: shot().id })
  await see(last)
}

async function write(index: number, text: string) {
  await userEvent.clear(fields()[index]!)
  if (text) await userEvent.type(fields()[index]!, text)
}

beforeEach(() => {
  beSignedIn()
  task().accounts.length = 3
  setEndInView(true)
})

it('has the texts written for all accounts, though these have not come yet', async () => {
  for (const text of shot().mixCutShotTextList!) text.mixCutText = ''
  const answer = holdNext(API.video.matrix.textList(shot().id))
  await openPage(TEXTS, { cutId: PERFUME, shotId: shot().id })
  await fill('请输入引导信息', '夏天的香水')
  await tap('开始写作')
  answer()
  await waitFor(() => expect(fields().every(({ value }) => value)).toBe(true))
})

it('saves the texts of all accounts together, once each says enough', async () => {
  await openTexts()
  const path = API.video.matrix.addText(shot().id)
  const sent = bodiesAt(path) as { mixCutShotTextList: object[] }[]
  const save = () => userEvent.click(page().getByRole('button', { name: '保存' }))
  for (let i = 0; i < 3; i++) await write(i, '')
  await save()
  expect(toastText()).toBe('请输入您的文案')
  await write(1, '每个账号都有自己的一段文案。')
  await save()
  expect(toastText()).toBe('请至少输入12个字符')
  expect(sent).toEqual([])
  await write(0, '第一个账号说的是这样一段话。')
  await write(2, '第三个账号说的是那样一段话。')
  server.failNext(path, { code: 500 })
  await save()
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(fields()[0]!.value).toBe('第一个账号说的是这样一段话。')
  await save()
  await waitFor(() => expect(routes()).toEqual([BEFORE]))
  expect(said()[1]).toBe('每个账号都有自己的一段文案。')
  const { id, mixCutAccountId } = shot().mixCutShotTextList![0]!
  expect(sent[1]).toMatchObject({ id: shot().id, mixCutId: PERFUME })
  expect(sent[1]!.mixCutShotTextList[0]).toMatchObject({ id, mixCutAccountId, accountName: '主力号' })
  expect(sent[1]!.mixCutShotTextList[0]).not.toHaveProperty('prompt')
})

it('has AI write for every account in its language, but over nothing that the member writes meanwhile', async () => {
  await openTexts()
  const asked = bodiesAt(aiText) as { languageId: number }[]
  const start = () => tap('开始写作')
  await start()
  expect(toastText()).toBe('请输入引导信息')
  expect(asked).toEqual([])

  await userEvent.click(page().getAllByText('英语')[0]!)
  await tap('法语')
  await tap('确定')
  await waitFor(() => expect(page().getAllByText('英语')).toHaveLength(2))
  await fill('请输入引导信息', '夏天')
  let release = () => {}
  const long = { data: '夏'.repeat(800) }
  for (const as of [{ code: 500 }, long, long]) server.failNext(aiText, as)
  const { fetch } = server
  const isWritten = new Promise<void>((resolve) => (release = resolve))
  server.fetch = async (request) => {
    const answer = await fetch(request)
    await isWritten
    return answer
  }
  await start()
  await write(1, '这一段我自己来写，谢谢你。')
  release()
  await waitFor(() => expect(fields()[2]!.value).toHaveLength(720))
  expect(fields()[0]!.value).toMatch(/^Every friend/)
  expect(fields()[1]!.value).toBe('这一段我自己来写，谢谢你。')
  const { fr, en } = languages
  expect(asked.map(({ languageId }) => languageId)).toEqual([fr.id, en.id, en.id])
})

it('keeps what was written over a reload, and asks before it is lost', async () => {
  await openTexts()
  await write(0, '还没有保存的一段新文案。')
  await fill('请输入引导信息', '夏天')
  // The page is covered when the app is left, which a reload begins with.
  open('pages/message/index')
  open(TEXTS, { cutId: PERFUME, shotId: shot().id })
  await see('文案1')
  expect(page().getByDisplayValue('夏天')).toBeTruthy()
  expect(fields()[0]!.value).toBe('还没有保存的一段新文案。')
  userBack()
  await userEvent.click(
    (await see(/是否保存草稿/)).closest('[role=dialog]')!.querySelector('.van-button--primary')!,
  )
  await waitFor(() => expect(routes().at(-1)).toBe('pages/message/index'))
  expect(said()[0]).toBe('还没有保存的一段新文案。')
})

it('draws of sixty accounts only those near the screen', async () => {
  const [account] = demo().accounts
  demo().accounts = Array.from({ length: 60 }, (_, i) => ({ ...account!, id: 7000 + i }))
  task().accounts = demo().accounts.map(({ id }, i) => ({
    id: 100 + i,
    shortVideoAccountId: id,
    languageId: 153,
  }))
  setEndInView(false)
  await openTexts('文案1')
  expect(fields()).toHaveLength(1)
  setEndInView(true)
  await waitFor(() => expect(fields()).toHaveLength(60))
})

it('lists what is said of the videos for its other owner, and leads to their topics once that was told', async () => {
  Object.assign(task().accounts[0]!, { videoDesc: '夏天的第一瓶香水', prompt: '香水', hotTopic: '#夏天' })
  await openPage(BEFORE)
  const order: string[] = []
  const texts = mountIn(AITexTComponent, {
    type: 'setVideoDesc',
    cutId: String(PERFUME),
    onCbToSave: () => order.push(routes().at(-1)!),
  })
  await see('#夏天')
  expect(fields()[0]!.value).toBe('夏天的第一瓶香水')
  expect(texts.getContent().map(({ prompt }) => prompt)).toEqual(['香水', '香水', '香水'])
  await tap('选择热门话题')
  await waitFor(() => expect(routes()).toEqual([BEFORE, 'pages/video/matrix/topic/index']))
  expect(order).toEqual([BEFORE])
})
