import userEvent from '@testing-library/user-event'
import { beforeEach, expect, it } from 'vitest'
import { API } from '@/config/api'
import { open } from '@/platform/pages'
import { beSignedIn, bodiesAt, openPage, page, routes, see, tap, toastText, waitFor } from '@tests/app'
import { demo, server } from '@tests/server'
import { begunOf, topicsOf, wordOf } from './content'

const BEFORE = 'pages/common/questons/index'
const PERFUME = 702
const accountsPath = API.video.matrix.chooseAccount(PERFUME)
const savePath = API.video.matrix.updateAccount(PERFUME)

const accounts = () => demo().mixCutTasks.find(({ id }) => id === PERFUME)!.accounts
const complete = () => userEvent.click(page().getByRole('button', { name: '完成' }))

async function openTopics() {
  await openPage(BEFORE)
  open('pages/video/matrix/topic/index', { cutId: PERFUME })
  await see('完成')
}

beforeEach(() => beSignedIn())

it('gives all accounts the topics that were picked, once the server has taken them', async () => {
  await openTopics()
  await tap('# 话题')
  await tap('# homedecor')
  await tap('# cozyvibes')
  await tap('# homedecor')
  expect(page().getByRole('textbox').textContent).toBe('#homedecor #cozyvibes ')

  const sent = bodiesAt(savePath)
  server.failNext(accountsPath, { code: 500 })
  await complete()
  await waitFor(() => expect(toastText()).toBe('服务器繁忙，请稍后再试'))
  expect(sent).toEqual([])
  server.failNext(savePath, { code: 500 })
  await complete()
  await waitFor(() => expect(sent).toHaveLength(1))
  expect(routes()).toHaveLength(2)
  await complete()
  await waitFor(() => expect(routes()).toEqual([BEFORE]))
  expect(new Set(accounts().map(({ hotTopic }) => hotTopic))).toEqual(new Set(['#homedecor #cozyvibes']))
  const entries = accounts().map(({ id, languageId, hotTopic }) => ({ id, languageId, hotTopic }))
  expect(sent.at(-1)).toMatchObject({ mixCutAccountList: entries })
})

it('leaves the topics as they were when none are written', async () => {
  accounts()[0]!.hotTopic = '#summer'
  const sent = bodiesAt(savePath)
  await openTopics()
  await complete()
  await waitFor(() => expect(routes()).toEqual([BEFORE]))
  expect(sent).toEqual([])
})

it('says that a task without accounts has nobody to give topics to', async () => {
  accounts().length = 0
  await openTopics()
  await tap('# 话题')
  await tap('# homedecor')
  await complete()
  await waitFor(() => expect(toastText()).toBe('请先选择账号'))
  expect(routes()).toHaveLength(2)
})

const topic = (text: string) => ({ type: 'text', text, marks: [{ type: 'topic' }] })
const plain = (text: string) => ({ type: 'text', text })
const line = (...content: object[]) => ({ type: 'paragraph', content })

it.each([
  [[line()], ''],
  [[line(plain('  ')), line()], ''],
  [[line(plain(' new  '), topic('#summer '), plain(' in town '))], 'new #summer in town'],
  [[line(topic('#summer ')), line(topic('#beach '))], '#summer  #beach'],
])('joins the pieces of a text (%#)', (content, joined) => {
  expect(topicsOf({ type: 'doc', content } as Parameters<typeof topicsOf>[0])).toBe(joined)
})

it.each([
  ['sum', 'sum'],
  ['new #beach #sum ', 'sum'],
  ['new #', ''],
])('looks for the word that is being typed: %s', (text, word) => expect(wordOf(text)).toBe(word))

it.each([
  ['new #deco', '#deco'],
  ['new Coz', 'Coz'],
  ['new', ''],
  ['new ', ''],
])('puts a topic in the place of what was typed of it: %s', (before, begun) =>
  expect(begunOf('cozyvibes', before)).toBe(begun),
)
