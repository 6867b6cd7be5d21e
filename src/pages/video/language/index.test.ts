import { beforeEach, expect, it, test } from 'vitest'
import { stack } from '@/platform/pages'
import { MakingType, NOT_CHOSEN } from '@/types/video'
import { beSignedIn, openPage, page, see, tap, toastText, waitFor } from '@tests/app'
import { demo } from '@tests/server'
import { AfterLanguage, setAfterLanguage } from '../parts/wizard'

const LANGUAGE = 'pages/video/language/index'
const SPANISH = 154
const VOICE = 501
const none = { languageId: NOT_CHOSEN, timbreLanguageId: NOT_CHOSEN }

const video = () => demo().videos[0]!
const query = () => ({ id: String(video().id) })

beforeEach(() => {
  beSignedIn()
  video().record = { videoType: 1, step: 3, timbreId: VOICE, timbreMaking: MakingType.library, ...none }
})

it('wants a language of the voice, and gives the video the row of it', async () => {
  setAfterLanguage(AfterLanguage.script)
  await openPage(LANGUAGE, query())
  await see('单次付费30天有效')
  expect(page().queryByRole('radio', { checked: true })).toBeNull()
  await tap('下一步')
  expect(toastText()).toBe('请选择您的语言')
  await tap('西班牙语')
  await tap('下一步')
  const script = { route: 'pages/video/text/index', query: { ...query(), langId: String(SPANISH) } }
  await waitFor(() => expect(stack().at(-1)).toEqual(script))
  const timbreLanguageId = VOICE * 1000 + SPANISH
  expect(video().record).toMatchObject({ languageId: NOT_CHOSEN, timbreLanguageId, step: 5 })
})

test('an own voice keeps the language it has', async () => {
  Object.assign(video().record, { timbreMaking: MakingType.own, languageId: SPANISH, step: 6 })
  setAfterLanguage(AfterLanguage.materials)
  await openPage(LANGUAGE, query())
  await waitFor(() => expect(page().getByRole('radio', { checked: true }).textContent).toBe('西班牙语'))
  await tap('下一步')
  await waitFor(() => expect(stack().at(-1)).toEqual({ route: 'pages/video/material/index', query: query() }))
  expect(video().record).toMatchObject({ languageId: SPANISH, timbreLanguageId: NOT_CHOSEN, step: 6 })
})
