/*
 * Runs the AI copy dialog and the long description editor against a test server, from the prompt
 * to the text handed back. The description arrives over a socket while the title comes from a
 * separate request, so many cases turn on which of them arrives, fails or is edited first.
 * `setAiCopy` is then tried on its own, to see which accounts a finished copy reaches and what it
 * leaves alone.
 */
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { DescConfigType, type PublishAccount } from '@/types/publication'
import { beSignedIn, bodiesAt, openPage, page, see, tap, toastText, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { server, setOffline } from '@tests/server'
import { setAiCopy, type AiCopy } from './aiCopy'
import PublishAIDialog from './PublishAIDialog.vue'
import { newSettings } from './settings'
import ShortVideoDescMore from './ShortVideoDescMore.vue'

const PROMPT = 'A lamp for the night'
const LATE_TITLE = 'A lamp for the night: love at first sight'
const accountOn = (platform: string, lastLanguage: number): PublishAccount => ({
  id: 1,
  accountId: 1,
  shortVideoDesc: '',
  platform,
  lastLanguage,
})
/**
 * Only the YouTube account has a title, so `currIndex` 1 covers title and description and 0 the
 * description alone. The languages differ too: translations come back marked [Chinese] for 152 and
 * [English] for 153.
 */
const accounts = [accountOn('tiktok', 152), accountOn('youtube', 153)]
const onSuccThat = vi.fn<(copy: AiCopy) => void>()

const titleField = () => page().getByPlaceholderText<HTMLInputElement>('请输入视频标题')
/**
 * Where there is a title field it stands before the description, so the last textbox is the
 * description in both cases.
 */
const description = () => page().getAllByRole<HTMLTextAreaElement>('textbox').at(-1)
const accepted = () => onSuccThat.mock.lastCall?.[0]

beforeEach(async () => {
  await openPage('pages/common/questons/index')
  beSignedIn()
})

it('writes description and title in the language of the account, and translates them', async () => {
  const titles = bodiesAt(API.send.videoAi)
  const frames: string[] = []
  // Taken before the spy is set, so that the replacement calls the real method and not itself.
  const { connect } = server
  vi.spyOn(server, 'connect').mockImplementationOnce((path, peer) => {
    const end = connect(path, peer)
    // Logs the frame and still passes it on, so the server answers as usual.
    return { ...end, receive: (frame) => (frames.push(frame), end.receive(frame)) }
  })
  mountIn(PublishAIDialog, { accounts, currIndex: 1, onSuccThat }).init(PROMPT)
  await tap('立即生成')
  await see('重新生成')
  const order = { languageId: 153, prompt: PROMPT, platform: 'youtube' }
  expect(frames.map((frame) => JSON.parse(frame) as object)).toEqual([
    { ...order, flag: 'open', templateId: 6 },
  ])
  // Has to be checked before the translation tab is opened, because translating asks for the title
  // once more and would add a second body.
  expect(titles).toEqual([{ ...order, templateId: 7 }])

  // The edit must survive the translation, which takes only `aiTranslate` from the new title reply
  // and leaves `videoTitle` as typed.
  await userEvent.type(titleField(), '!')
  await tap('译文')
  await waitFor(() => expect(description()?.value).toMatch(/^\[English\] A lamp/))
  await tap('完成')
  await waitFor(() => expect(onSuccThat).toHaveBeenCalledOnce())
  expect(accepted()).toEqual({
    realTextAIContent: expect.stringMatching(/^A lamp.*take it home!$/s) as string,
    videoTitle: 'A lamp for the night: love at first sight!',
    shortVideoDescTranslate: expect.stringMatching(/^\[English\] A lamp/) as string,
    shortVideoTitleTranslate: 'A lamp for t，一眼就心动',
    dialogText: PROMPT,
  })
})

it('keeps the text and its title until a new one comes, and then leaves neither', async () => {
  mountIn(PublishAIDialog, { accounts, currIndex: 1, onSuccThat }).init(PROMPT)
  await tap('立即生成')
  await see('重新生成')
  // The title has its own request and may come after the text is complete, so it needs a wait of
  // its own.
  await waitFor(() => expect(titleField().value).not.toBe(''))
  const written = [titleField().value, description()?.value]
  // Offline the writing does not begin, and `create` clears the old title and translations only
  // once it has.
  setOffline(true)
  await tap('重新生成')
  await waitFor(() => expect(toastText()).toBe('网络不佳，请重试！'))
  expect([titleField().value, description()?.value]).toEqual(written)
  setOffline(false)
  // Now the writing succeeds and only the title request fails: the old title is cleared and
  // nothing takes its place, as it would not fit the new text.
  server.failNext(API.send.videoAi, { code: 500 })
  await tap('重新生成')
  await see('重新生成')
  await tap('完成')
  await waitFor(() => expect(onSuccThat).toHaveBeenCalledOnce())
  expect(accepted()).toMatchObject({ videoTitle: '', shortVideoTitleTranslate: '' })
})

// The columns are the title typed in the dialog, the title typed on the page after the dialog is
// done, and the title the account should end up with.
it.each([
  ['is added to the text that was taken before', '', '', LATE_TITLE],
  ['replaces none that was written in the dialog', 'My lamp', '', 'My lamp'],
  ['replaces none that was written on the page', '', 'My lamp', 'My lamp'],
])('a title that comes late %s', async (_, typedHere, typedOnPage, title) => {
  const { fetch } = server
  let titleComes = () => {}
  const untilThen = new Promise<void>((resolve) => (titleComes = resolve))
  vi.spyOn(server, 'fetch').mockImplementation(async (request) => {
    // Holds back title requests alone until `titleComes` is called; the rest pass straight
    // through.
    if (request.url.endsWith(API.send.videoAi)) await untilThen
    return fetch(request)
  })
  const account = accountOn('youtube', 153)
  mountIn(PublishAIDialog, { accounts: [account], currIndex: 0, onSuccThat }).init(PROMPT)
  await tap('立即生成')
  await see('重新生成')
  if (typedHere) await userEvent.type(titleField(), typedHere)
  // Accepted while the title is still held back. With no typed title the copy carries `lateTitle`;
  // with 'My lamp' it carries none, and the await below has nothing to wait for.
  await tap('完成')
  const taken = accepted()!
  expect(taken).toMatchObject({
    videoTitle: typedHere,
    realTextAIContent: expect.stringMatching(/^A lamp/) as string,
  })
  setAiCopy({ ...newSettings(), accounts: [account] }, account, taken)
  // Stands for the member typing on the page before the late title arrives. Where the dialog
  // already gave a title, `||=` leaves it.
  account.shortVideoTitle ||= typedOnPage
  titleComes()
  // `setAiCopy` attached its handler to this promise first, so the account is already updated when
  // the await continues.
  await taken.lateTitle
  expect(account.shortVideoTitle).toBe(title)
})

it('translates a text that is still being written once all of it has come', async () => {
  const translated = bodiesAt(API.video.text.aiTranslate)
  mountIn(PublishAIDialog, { accounts, currIndex: 0, onSuccThat }).init(PROMPT)
  await tap('立即生成')
  await see('停止生成')
  // Tapped during the writing, the tab only marks the translation as pending; the request goes out
  // when the writing ends.
  await tap('译文')
  await waitFor(() => expect(description()?.value).toMatch(/^\[Chinese\]/))
  // Back on the text tab the field shows the original again, which must equal the one prompt sent:
  // a single request with the whole text, not a part of it.
  await tap('AI文案')
  expect(translated).toEqual([{ languageId: 152, prompt: description()?.value }])
})

it('keeps the translations where empty ones come back', async () => {
  mountIn(PublishAIDialog, { accounts, currIndex: 1, onSuccThat }).init(PROMPT)
  await tap('立即生成')
  await see('重新生成')
  await tap('译文')
  await waitFor(() => expect(description()?.value).toMatch(/^\[English\]/))
  // Each return to the translation tab asks anew. These replies hold neither `aiTranslate` nor
  // `second`, so `translate` falls back to the earlier values.
  for (const path of [API.send.videoAi, API.video.text.aiTranslate]) server.failNext(path, { data: {} })
  await tap('AI文案')
  await tap('译文')
  await tap('完成')
  await waitFor(() => expect(onSuccThat).toHaveBeenCalledOnce())
  expect(accepted()).toMatchObject({
    shortVideoDescTranslate: expect.stringMatching(/^\[English\]/) as string,
    shortVideoTitleTranslate: 'A lamp for t，一眼就心动',
  })
})

it('asks for no title where there is none', async () => {
  const titles = bodiesAt(API.send.videoAi)
  mountIn(PublishAIDialog, { accounts, currIndex: 0, onSuccThat }).init('一盏适合夜晚的灯')
  await tap('立即生成')
  await see('重新生成')
  expect(page().queryByText('视频标题')).toBeNull()
  expect(titles).toEqual([])
})

const copy: AiCopy = {
  realTextAIContent: 'New',
  videoTitle: 'New title',
  dialogText: PROMPT,
  shortVideoDescTranslate: '新',
  shortVideoTitleTranslate: '新标题',
}
// The descriptions are those expected on both accounts, the title that of the second, which
// receives the copy.
it.each([
  ['goes to its account', copy, DescConfigType.own, ['Old', 'New'], 'New title'],
  ['goes to all that share it', copy, DescConfigType.shared, ['New', 'New'], 'New title'],
  [
    'replaces nothing where it is empty',
    { ...copy, realTextAIContent: '', videoTitle: '' },
    ...([DescConfigType.own, ['Old', 'Old'], 'Old title'] as const),
  ],
])('a text by AI %s', (_, taken, configType, descriptions, title) => {
  const settings = { ...newSettings(), configType, currIndex: 1 }
  const old = { shortVideoDesc: 'Old', shortVideoTitle: 'Old title' }
  // Fresh objects, because `setAiCopy` writes into the accounts and the shared list must stay as
  // it is for the other cases.
  settings.accounts = accounts.map((account) => ({ ...account, ...old }))
  setAiCopy(settings, settings.accounts[1]!, taken)
  expect(settings.accounts.map(({ shortVideoDesc }) => shortVideoDesc)).toEqual(descriptions)
  // Even a shared description leaves the first account's title alone, since titles are never
  // shared.
  expect(settings.accounts.map(({ shortVideoTitle }) => shortVideoTitle)).toEqual(['Old title', title])
})

it('gives a description back that is longer than what can be typed', async () => {
  const onHandleFangText = vi.fn()
  mountIn(ShortVideoDescMore, { onHandleFangText }).init('x'.repeat(300))
  // The text is already over the limit, so 'y' is refused and Backspace removes an 'x': 300
  // becomes 299. Had 'y' been accepted, Backspace would only have undone it and left 300.
  await userEvent.type(await waitFor(() => page().getByPlaceholderText('请输入')), 'y{Backspace}')
  await tap('完成')
  expect(onHandleFangText).toHaveBeenCalledExactlyOnceWith('x'.repeat(299))
})

// The second column lists the expected calls: one with the edited text after saving, none after
// leaving.
it.each([
  ['保存', [['Old!']]],
  ['直接退出', []],
])('asks before it drops a description that was typed: %s', async (answer, given) => {
  const onHandleFangText = vi.fn()
  mountIn(ShortVideoDescMore, { onHandleFangText }).init('Old')
  await userEvent.type(await waitFor(() => page().getByPlaceholderText('请输入')), '!')
  await userEvent.click(page().getByLabelText('关闭'))
  await tap(answer)
  await waitFor(() => expect(page().queryByPlaceholderText('请输入')).toBeNull())
  expect(onHandleFangText.mock.calls).toEqual(given)
})

it('asks before it drops what the AI has written', async () => {
  mountIn(PublishAIDialog, { accounts, currIndex: 0, onSuccThat }).init(PROMPT)
  await tap('立即生成')
  await see('重新生成')
  await userEvent.click(page().getByLabelText('关闭'))
  await tap('保存')
  await waitFor(() => expect(accepted()?.realTextAIContent).toContain('A lamp'))
})
