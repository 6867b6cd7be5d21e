import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { allAnswered } from '@/config/service/changes'
import { userBack } from '@/platform/pages/start'
import type { LiveSession, SceneText } from '@/types/live'
import { beSignedIn, bodiesAt, openPage, page, see, tap, toastText, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { holdNext, server } from '@tests/server'
import { products } from '@dev-server/seed/products'
import TextSceneText from './TextSceneText.vue'

const { translateText, shortVideoLive } = API.live.control
const session = {
  liveSessionNo: '1001No1',
  shortVideoAccountList: [
    { id: 1, platform: 'tiktok', sessionLanguageId: '153', sessionLanguageName: '英语' },
  ],
} as LiveSession
const spoken = () => ({ id: 7, languageId: '153', realText: '大家好', translateText: 'Hello' })

/** It sells well enough that others show it. */
const PRODUCT = products.find(({ sold }) => sold >= 2000)!.id

const onCbConfirm = vi.fn()
const open = (props = {}) => mountIn(TextSceneText, { curSessionItem: session, onCbConfirm, ...props })
const fields = () => waitFor(() => page().getAllByRole('textbox', { hidden: true }))

beforeEach(async () => {
  await openPage('pages/common/questons/index')
  beSignedIn()
})

it('translates what was changed, once, and again where that failed', async () => {
  const asked = bodiesAt(translateText)
  open().init([spoken(), { realText: 'another' }])
  await tap('直播译文')
  await userEvent.type((await fields())[0]!, '，晚上好')
  server.failNext(translateText, { code: 500 })
  await tap('直播译文')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  await tap('原文')
  await tap('直播译文')
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  await tap('原文')
  await tap('直播译文')
  expect(asked).toEqual(Array(2).fill({ languageId: '153', text: '大家好，晚上好' }))
  await tap('完成')
  expect(onCbConfirm).toHaveBeenCalledWith([expect.objectContaining({ id: 7, realText: '大家好，晚上好' })])
})

it('writes a late translation into no other text', async () => {
  const drawer = open()
  drawer.init([spoken()])
  await userEvent.type((await fields())[0]!, '！')
  const release = holdNext(translateText)
  await tap('直播译文')
  within(page().getByRole('dialog')).getByLabelText('返回').click()
  await userEvent.click(await see('直接退出'))
  await waitFor(() => expect(page().queryByText('直播译文')).toBeNull())
  drawer.init([{ ...spoken(), id: 8 }])
  release()
  await allAnswered()
  await tap('完成')
  expect(onCbConfirm).toHaveBeenCalledWith([{ ...spoken(), id: 8 }])
})

it.each([
  ['leaves the translation of a changed text to the server', [0], ''],
  ['keeps a translation of the own', [0, 2], 'Hello!'],
])('%s', async (_, typed, expected) => {
  open().init([spoken()])
  for (const index of typed) await userEvent.type((await fields())[index]!, '!')
  await tap('完成')
  expect(onCbConfirm).toHaveBeenCalledWith([expect.objectContaining({ translateText: expected })])
})

it.each([
  ['speaks the corrected text in place of the older one by AI', '原文', ['夜灯只要89元'], ''],
  ['keeps what AI has written, and its translation, where that is to be spoken', 'AI文案', [], '夜灯99元！'],
])('%s', async (_, choice, translated, aiText) => {
  const asked = bodiesAt(translateText)
  const written = { ...spoken(), aiText: '夜灯99元！', translateText: 'Only 99!' }
  open().init([written])
  const [own] = await fields()
  await userEvent.clear(own!)
  await userEvent.type(own!, '夜灯只要89元')
  const question = () => page().queryByText(/^原文改过了/)
  await tap('完成')
  await see(/^原文改过了/)
  userBack()
  await waitFor(() => expect(question()).toBeNull())
  expect(onCbConfirm).not.toHaveBeenCalled()

  await tap('直播译文')
  await see(/^原文改过了/)
  await userEvent.click(within(question()!.closest('[role=dialog]')!).getByText(choice))
  await waitFor(() => expect(question()).toBeNull())
  await allAnswered()
  await tap('完成')
  expect(asked).toEqual(translated.map((text) => ({ languageId: '153', text })))
  expect(onCbConfirm).toHaveBeenCalledWith([
    {
      ...written,
      realText: '夜灯只要89元',
      aiText,
      translateText: aiText ? 'Only 99!' : (expect.stringContaining('89') as string),
    },
  ])
})

it('asks before it drops what was typed, but not before it closes an unchanged text', async () => {
  const goBack = async () =>
    (await waitFor(() => page().getAllByLabelText('返回', { selector: '[role=dialog] *' }))).at(-1)!.click()
  const repliesClosed = () => waitFor(() => expect(page().getAllByRole('dialog')).toHaveLength(1))
  const editor = open()
  editor.init([spoken()])
  // A look at the replies changes nothing.
  await tap('智能回复')
  await see('5 次')
  await see('1 次')
  await goBack()
  await repliesClosed()
  await goBack()
  await waitFor(() => expect(page().queryByRole('dialog')).toBeNull())
  expect(onCbConfirm).not.toHaveBeenCalled()

  editor.init([spoken()])
  await userEvent.type((await fields())[0]!, '！')
  await tap('智能回复')
  await tap('确定')
  await repliesClosed()
  await goBack()
  await tap('保存')
  const replies = { goodsReplyCount: 5, noGoodsReplyCount: 1 }
  await waitFor(() =>
    expect(onCbConfirm).toHaveBeenCalledWith([expect.objectContaining({ realText: '大家好！', ...replies })]),
  )
})

it('takes what AI has written and translated', async () => {
  open().init([{ ...spoken(), realText: '一盏温暖的小夜灯' }])
  await tap('AI创作')
  await tap('立即生成')
  await tap('就这样')
  await tap('完成')
  const [[text]] = onCbConfirm.mock.calls[0] as [[SceneText & { aiText: string }]]
  expect(text.aiText).toMatch(/小夜灯/)
  expect(text.translateText).toMatch(/./)
  expect(text.translateText).not.toBe('Hello')
})

it('takes what AI has written though its translation did not come, and asks for that again', async () => {
  open().init([{ ...spoken(), realText: '一盏温暖的小夜灯' }])
  await tap('AI创作')
  server.failNext(translateText, { code: 500 })
  await tap('立即生成')
  await tap('就这样')
  await tap('直播译文')
  await waitFor(() => expect(toastText()).toBe('操作成功'))
  await tap('完成')
  expect(onCbConfirm).toHaveBeenCalledWith([
    expect.objectContaining({
      aiText: expect.stringMatching(/小夜灯/) as string,
      translateText: expect.stringMatching(/./) as string,
    }),
  ])
})

it('has AI write after a video that sells the product', async () => {
  const asked = bodiesAt(shortVideoLive)
  open({ productId: PRODUCT }).init([])
  await tap('提取文案')
  const videos = await waitFor(() => page().getAllByRole('radio'))
  await userEvent.click(videos[0]!)
  await tap('确认')
  await see('文案生成')
  await waitFor(() => expect(page().getAllByText('完成')).toHaveLength(2))
  await userEvent.click(page().getAllByText('完成').at(-1)!)
  await tap('完成')
  expect(asked).toEqual([{ pageNum: 1, pageSize: 10, productId: PRODUCT }])
  expect(onCbConfirm).toHaveBeenCalledWith([
    expect.objectContaining({
      expertUrl: expect.stringMatching(/^http/) as string,
      aiText: expect.stringMatching(/./) as string,
    }),
  ])
})
