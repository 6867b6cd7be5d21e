import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it, test } from 'vitest'
import { API } from '@/config/api'
import { getToken } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { notices } from '@/platform/notice'
import { back, open } from '@/platform/pages'
import { setStorageValue } from '@/platform/storage'
import { ENGLISH } from '@/types/creation'
import { NOT_CHOSEN, type DigitalVideo } from '@/types/video'
import {
  beSignedIn,
  bodiesAt,
  forgetToast,
  openPage,
  page,
  reopenPage,
  routes,
  see,
  tap,
  toastText,
  waitFor,
} from '@tests/app'
import { demo, server } from '@tests/server'
import { getAfterLanguage } from '../parts/wizard'

const SCRIPT = 'pages/video/text/index'
const MATERIALS = 'pages/video/material/index'
const ELSEWHERE = 'pages/common/questons/index'
const SPANISH = 154
/** A voice of the library, and its rows of languages. */
const VOICE = 501
const rowOf = (languageId: number) => VOICE * 1000 + languageId

const video = () => demo().videos[0]!
const field = () => waitFor(() => page().getByRole<HTMLTextAreaElement>('textbox'))
const text = async () => (await field()).value
const write = async (words: string) => {
  await userEvent.clear(await field())
  await userEvent.type(await field(), words)
}
async function useAi() {
  await tap('AI创作')
  await userEvent.type(await waitFor(() => page().getAllByRole('textbox')[1]!), '，要温柔')
  await tap('立即生成')
  await tap('就这样')
  await see('AI文案')
}
const openScript = (query = {}) => openPage(SCRIPT, { id: video().id, ...query })
const saved = (fields: Partial<DigitalVideo>) => waitFor(() => expect(video().record).toMatchObject(fields))

const script = { realTextContent: '一盏灯', translateTextContent: 'Una lámpara', prompt: '写一盏灯' }

beforeEach(() => {
  beSignedIn()
  video().record = { videoType: 1, step: 1, timbreId: VOICE, timbreMaking: 1, ...script }
})

test.each<[string, DigitalVideo['timbreMaking'], Partial<DigitalVideo>, string, Partial<DigitalVideo>]>([
  [
    'own voice',
    0,
    { languageId: SPANISH, timbreLanguageId: 7 },
    '西班牙语',
    { languageId: SPANISH, timbreLanguageId: 7 },
  ],
  [
    'voice',
    1,
    { languageId: ENGLISH, timbreLanguageId: rowOf(SPANISH) },
    '西班牙语',
    { languageId: SPANISH, timbreLanguageId: rowOf(SPANISH) },
  ],
  [
    'voice',
    1,
    { languageId: SPANISH },
    '西班牙语',
    { languageId: SPANISH, timbreLanguageId: rowOf(SPANISH) },
  ],
  [
    'new voice',
    1,
    { languageId: NOT_CHOSEN, timbreLanguageId: NOT_CHOSEN },
    '英语',
    { languageId: ENGLISH, timbreLanguageId: rowOf(ENGLISH) },
  ],
])(
  'a script with an %s (%i, %o) is found and saved as it was',
  async (_, timbreMaking, language, name, fields) => {
    Object.assign(video().record, { timbreMaking, ...language })
    await openScript()
    await see(name)
    expect(await text()).toBe('一盏灯')
    await tap('译文')
    expect(await text()).toBe('Una lámpara')
    await tap('下一步')
    await waitFor(() => expect(routes()).toEqual([SCRIPT, MATERIALS]))
    const { realTextContent, translateTextContent } = script
    await saved({
      realTextContent,
      translateTextContent,
      ...fields,
      textGenType: 1,
      templateId: 5,
      appLanguageName: 'zh-CN',
      step: 3,
    })
    expect(getAfterLanguage()).toBe(0)
  },
)

it('saves what its panel shows: the text by AI, or the own one', async () => {
  await openScript()
  await write('写一盏床头灯')
  await useAi()
  await tap('自己创作')
  expect(await text()).toBe('写一盏床头灯')
  await tap('AI文案')
  expect(await text()).toMatch(/take it home!$/)
  await tap('自己创作')
  await tap('下一步')
  await saved({
    realTextContent: '写一盏床头灯',
    textGenType: 1,
    translateTextContent: '[English] 写一盏床头灯',
  })
  await waitFor(() => expect(routes().at(-1)).toBe(MATERIALS))
  back()

  await useAi()
  await tap('完成')
  await saved({
    realTextContent: expect.stringMatching(/take it home!$/) as string,
    textGenType: 2,
    prompt: '写一盏床头灯，要温柔',
  })
  await waitFor(() => expect(routes().at(-1)).toBe(MATERIALS))
  back()
  expect(await text()).toMatch(/take it home!$/)
})

it('sends an untouched script as it was written', async () => {
  const byAi = {
    textGenType: 2,
    templateId: 5,
    languageId: ENGLISH,
    timbreLanguageId: rowOf(ENGLISH),
  } as const
  Object.assign(video().record, { step: 7, ...byAi })
  const bodies = bodiesAt(API.video.edit)
  await openScript()
  await see('英语')
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([SCRIPT, MATERIALS]))
  expect(bodies).toEqual([{ id: video().id, ...script, ...byAi }])
})

it('keeps the own text beneath the one by AI through a reload', async () => {
  await openScript()
  await write('写一盏床头灯')
  await useAi()
  await reopenPage(SCRIPT, { id: video().id })
  await see('AI文案')
  expect(await text()).toMatch(/take it home!$/)
  await tap('自己创作')
  expect(await text()).toBe('写一盏床头灯')
})

it('keeps what was typed and takes over the voice that was chosen elsewhere', async () => {
  Object.assign(video().record, { languageId: SPANISH, timbreLanguageId: rowOf(SPANISH) })
  await openScript()
  await see('西班牙语')
  await write('两盏灯')
  open(ELSEWHERE)
  const anew = { languageId: NOT_CHOSEN, timbreLanguageId: NOT_CHOSEN }
  Object.assign(video().record, { timbreId: VOICE + 1, ...anew })
  server.failNext(API.video.language.byTimbreId(VOICE + 1), { code: 500 })
  back()
  // The languages of the voice before would be saved with this one.
  await tap('重试')
  await see('英语')
  expect(await text()).toBe('两盏灯')
})

it('translates a script that is changed after another page has written a new one', async () => {
  Object.assign(video().record, { languageId: ENGLISH, timbreLanguageId: rowOf(ENGLISH) })
  await openScript()
  await field()
  open(ELSEWHERE)
  Object.assign(video().record, { realTextContent: '两盏灯', translateTextContent: 'Two lamps' })
  back()
  await waitFor(() => expect(page().getByDisplayValue('两盏灯')).toBeTruthy())
  await write('三盏灯')
  await tap('下一步')
  await saved({ realTextContent: '三盏灯', translateTextContent: '[English] 三盏灯' })
})

it('offers no language to a video without a voice', async () => {
  video().record = { videoType: 1, step: 2 }
  await openScript()
  await field()
  expect(page().queryByText('语言')).toBeNull()
})

it('has a language chosen for a voice that speaks no English, and stays until the script is translated', async () => {
  Object.assign(video().record, { languageId: NOT_CHOSEN, timbreLanguageId: NOT_CHOSEN })
  const spoken = [{ id: rowOf(SPANISH), languageId: SPANISH, languageName: '西班牙语' }]
  server.failNext(API.video.language.byTimbreId(VOICE), { data: spoken })
  await openScript()
  await see('请选择')
  for (const button of ['AI创作', '下一步']) {
    await tap(button)
    expect(toastText()).toBe('请选择语言')
    forgetToast()
  }
  server.failNext(API.video.text.aiTranslate, { code: 500 })
  await tap('语言')
  await tap('确定')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  server.failNext(API.video.text.aiTranslate, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(notices.loading).toBeUndefined())
  expect(routes()).toEqual([SCRIPT])
  await tap('下一步')
  await saved({ translateTextContent: '[Spanish] 一盏灯', timbreLanguageId: rowOf(SPANISH) })
})

it('asks about changes before it is left, and stays when they cannot be saved', async () => {
  await openPage(ELSEWHERE)
  open(SCRIPT, { id: video().id, isBack: 1 })
  await write('两盏灯')
  server.failNext(API.video.edit, { code: 500 })
  const leave = () => userEvent.click(page().getByLabelText('返回'))
  await leave()
  await tap('保存')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(await text()).toBe('两盏灯')
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([ELSEWHERE]))
  await saved({ realTextContent: '两盏灯' })
  open(SCRIPT, { id: video().id })
  await field()
  await leave()
  expect(routes()).toEqual([ELSEWHERE])
})

it('is not left without a word by a script that has no language since its voice was changed', async () => {
  Object.assign(video().record, { languageId: NOT_CHOSEN, timbreLanguageId: NOT_CHOSEN })
  await openPage(ELSEWHERE)
  open(SCRIPT, { id: video().id, isBack: 1 })
  await see('英语')
  await userEvent.click(page().getByLabelText('返回'))
  await tap('保存')
  await waitFor(() => expect(routes()).toEqual([ELSEWHERE]))
  await saved({ languageId: ENGLISH, timbreLanguageId: rowOf(ENGLISH) })
})

it.each([
  ['is there again for the member who signs in anew', undefined, '两盏灯', '[English] 两盏灯'],
  ['is not shown to another member', 7, '一盏灯', 'Una lámpara'],
])(
  'a script that was written when the session was lost %s',
  async (_, otherMember, realTextContent, translateTextContent) => {
    await openScript()
    await write('两盏灯')
    server.failNext(API.video.text.aiTranslate, { code: 401 })
    await tap('下一步')
    await waitFor(() => expect(getToken()).toBe(''))
    beSignedIn()
    if (otherMember) setStorageValue(STORAGE.userId, otherMember)
    await openScript()
    expect(await text()).toBe(realTextContent)
    await tap('下一步')
    await saved({ realTextContent, translateTextContent, languageId: ENGLISH })
  },
)
