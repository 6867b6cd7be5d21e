import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { back, open, stack } from '@/platform/pages'
import { setInFront } from '@/platform/pages/stack'
import { MakingType, NOT_CHOSEN } from '@/types/video'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'

const TIMBRE = 'pages/video/timbre/index'
const SCRIPT = 'pages/video/text/index'
const HELP = 'pages/common/questons/index'

const video = () => demo().videos[0]!
const marked = () =>
  page()
    .queryAllByRole('radio', { checked: true })
    .map((tile) => tile.textContent)
const library = { timbreMaking: MakingType.library, timbreType: 22, timbreId: 505 }
const recording = { timbreMaking: MakingType.own, timbreMakingSource: 'https://x/me.wav', timbreName: '小满' }
const spoken = { languageId: 154, timbreLanguageId: 505154 }
const none = { languageId: NOT_CHOSEN, timbreLanguageId: NOT_CHOSEN }

beforeEach(() => {
  beSignedIn()
  video().record = { videoType: 1, step: 2, ...library, ...spoken }
})

it.each([
  [
    'another voice',
    async () => (await tap('热情带货'), await tap('露比')),
    { timbreType: 21, timbreId: 501, ...none },
    'script',
  ],
  ['the voice it had', () => see('奥利维亚'), { ...library, ...spoken }, 'back'],
])('gives a video %s, and a language only where the voice is new', async (_, choose, record, way) => {
  const bodies = bodiesAt(API.video.edit)
  await openPage(TIMBRE, { id: video().id })
  await choose()
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([TIMBRE, SCRIPT]))
  expect(video().record).toMatchObject({ ...record, timbreMaking: MakingType.library, step: 4 })

  video().record = { videoType: 1, step: 7, ...library, ...spoken }
  await openPage(HELP)
  open(TIMBRE, { id: video().id, isBack: 1 })
  await choose()
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual(way === 'back' ? [HELP] : [HELP, SCRIPT]))
  if (way === 'script') expect(stack().at(-1)?.query).toEqual({ id: String(video().id), isBack: '1' })
  expect(video().record).toMatchObject({ ...record, step: 7 })
  const { id } = video()
  expect(bodies).toEqual([
    { id, ...record, timbreMaking: MakingType.library, step: 4 },
    { id, ...record, timbreMaking: MakingType.library },
  ])
})

it('keeps what was chosen through a look at another app and a refused save', async () => {
  await openPage(TIMBRE, { id: video().id })
  await tap('热情带货')
  await tap('露比')
  setInFront(false)
  setInFront(true)
  server.failNext(API.video.edit, { code: 500 })
  await tap('下一步')
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect([marked(), routes()]).toEqual([['露比'], [TIMBRE]])
  // The voiceprint is no matter of this page.
  server.failNext(API.video.edit, { code: 6021 })
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([TIMBRE, SCRIPT]))
})

it('asks for a voice where there is none', async () => {
  video().record = { videoType: 1, step: 2 }
  await openPage(TIMBRE, { id: video().id })
  await see('奥利维亚')
  await tap('下一步')
  expect(toastText()).toBe('请先选择您的音色')
})

it('counts the member’s own recording as chosen until another voice is', async () => {
  video().record = { videoType: 1, step: 2, timbreType: 22 }
  await openPage(TIMBRE, { id: video().id })
  await tap('奥利维亚')
  open(HELP)
  Object.assign(video().record, recording)
  back()
  await waitFor(() => expect(marked()).toEqual(['小满']))
  await tap('下一步')
  await waitFor(() => expect(routes()).toEqual([TIMBRE, SCRIPT]))
  expect(video().record).toMatchObject(recording)
  expect(video().record.languageId).toBeUndefined()
  back()
  await tap('奥利维亚')
  expect(marked()).toEqual(['奥利维亚'])
  await tap('下一步')
  await waitFor(() => expect(video().record).toMatchObject(library))
})
