/*
 * Opens single steps of the video wizard and changes the record on the demo server behind the
 * page's back, as another phone would. Tapping on then shows what the step saves: it may write
 * what the member changed there, but must not put back older values that it had loaded. The last
 * two tests cover the wait for fresh data on return and a record that can't be changed any more.
 */
import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import type { Route } from '@/app/pages'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { back, open } from '@/platform/pages'
import { NOT_CHOSEN, VideoStatus, type DigitalVideo } from '@/types/video'
import { beSignedIn, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, holdNext } from '@tests/server'
import { AfterLanguage, setAfterLanguage } from './wizard'

const HELP = 'pages/common/questons/index'
const SCRIPT = 'pages/video/text/index'
const VOICE = 501

const video = () => demo().videos[0]!

beforeEach(() => {
  beSignedIn()
  // This choice lives in storage and decides where the language step leads, so it is set anew for
  // each test.
  setAfterLanguage(AfterLanguage.script)
  // A complete record that any of the steps can open. At step 7, `raisedStep` adds nothing for a
  // step up to 7. The voice's language row is 501 * 1000 + 153 = 501153.
  video().record = {
    videoType: 1,
    status: VideoStatus.making,
    step: 7,
    peopleMaking: 1,
    peopleId: 301,
    peopleType: 11,
    timbreMaking: 1,
    timbreId: VOICE,
    timbreType: 21,
    languageId: 153,
    timbreLanguageId: VOICE * 1000 + 153,
    realTextContent: '一盏灯',
  }
})

it.each<[Route, string, Partial<DigitalVideo>]>([
  ['pages/video/people/index', '莉莉', { peopleId: 302 }],
  ['pages/video/timbre/index', '露比', { timbreId: 502, timbreLanguageId: 502154, languageId: 154 }],
  ['pages/video/language/index', '英语', { timbreLanguageId: VOICE * 1000 + 154 }],
  [SCRIPT, '一盏灯', { realTextContent: '两盏灯', translateTextContent: 'Two lamps' }],
])('%s leaves what was changed on another phone', async (route, shown, newer) => {
  await openPage(route, { id: video().id })
  // The script stands in a text field and the other values are plain text. `getByText` throws
  // until its text is there, which keeps `waitFor` trying.
  await waitFor(() => page().queryByDisplayValue(shown) ?? page().getByText(shown))
  // Has to come after the page has shown the old value, or the page would simply load the new one.
  Object.assign(video().record, newer)
  await tap('下一步')
  await waitFor(() => expect(routes()).toHaveLength(2))
  expect(video().record).toMatchObject(newer)
  // Going back and on once more must not write the older values either.
  back()
  await tap('下一步')
  await waitFor(() => expect(routes()).toHaveLength(2))
  expect(video().record).toMatchObject(newer)
})

it('a script leaves the voice that was chosen on another phone to get a language of its own', async () => {
  await openPage(SCRIPT, { id: video().id })
  // Typing adds to the text that is already there, so this step has a change of its own to save.
  await userEvent.type(await waitFor(() => page().getByRole('textbox')), '，两盏灯')
  const voice = { timbreId: 502, languageId: NOT_CHOSEN, timbreLanguageId: NOT_CHOSEN }
  Object.assign(video().record, voice)
  await tap('下一步')
  await waitFor(() => expect(routes()).toHaveLength(2))
  // Both changes survive: the longer script from here, and the other voice, still without a
  // language.
  expect(video().record).toMatchObject({ ...voice, realTextContent: '一盏灯，两盏灯' })
})

it('a step takes no taps until it has the news of the pages that lay above it', async () => {
  await openPage(SCRIPT, { id: video().id })
  await see('下一步')
  open(HELP)
  // The answer is held before going back, because the return is what asks for the record.
  const answer = holdNext(API.video.detail(video().id))
  back()
  await waitFor(() => expect(notices.loading).toBeDefined())
  answer()
  await waitFor(() => expect(notices.loading).toBeUndefined())
})

it('a video that was paid for on another phone is changed no more', async () => {
  await openPage(SCRIPT, { id: video().id })
  await userEvent.type(await waitFor(() => page().getByRole('textbox')), '，两盏灯')
  // The payment arrives after the member has typed, so the step learns of it only when it goes to
  // save.
  video().record.status = VideoStatus.generating
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual(['pages/video/index']))
  expect(toastText()).toBe('已付款，无需再次支付')
  // The typed addition is dropped, and the list has taken the place of the step.
  expect(video().record.realTextContent).toBe('一盏灯')
})
