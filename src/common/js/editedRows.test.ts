import { beforeEach, expect, it } from 'vitest'
import type { ReplyEnvelope } from '@/types/reply'
import { openPage } from '@tests/app'
import { take } from '@tests/component'
import { useEditedRows } from './editedRows'

interface Line {
  id: number
  text: string
  language: string
}

const yes: ReplyEnvelope = { code: 0 }

/** A server with two lines, on which other phones work too. It does what is sent, whatever the phone hears of it. */
function linesOnServer() {
  const lines = [1, 2].map((id): Line => ({ id, text: `line ${id}`, language: 'en' }))
  const server = { lines, sent: [] as Line[][], news: yes as typeof yes | undefined }
  const rows = take(() =>
    useEditedRows<Line>({
      of: ['lines'],
      ask: () => Promise.resolve(server.news && { ...server.news, data: server.lines }),
    }),
  )
  const save = (answer: ReplyEnvelope | undefined) =>
    rows.save(['text', 'language'], (changed) => {
      const sent = changed.map((line) => ({ ...line }))
      server.sent.push(sent)
      server.lines = server.lines.map((line) => sent.find(({ id }) => id === line.id) ?? line)
      return Promise.resolve(answer)
    })
  return { server, rows, save }
}

beforeEach(() => openPage('pages/common/questons/index'))

it('saves all rows together, untouched ones too, with what others have changed in them since', async () => {
  const { server, rows, save } = linesOnServer()
  await rows.load()
  expect([await save(yes), server.sent]).toEqual([true, [server.lines]])

  rows.rows![0]!.text = 'mine'
  server.lines = server.lines.map((line) => ({ ...line, language: 'fr' }))
  expect(await save(yes)).toBe(true)
  expect(server.sent.at(-1)).toEqual([
    { id: 1, text: 'mine', language: 'fr' },
    { id: 2, text: 'line 2', language: 'fr' },
  ])
  expect(rows.isChanged()).toBe(false)

  rows.rows![1]!.text = 'mine too'
  server.news = undefined
  expect([await save(yes), server.sent.length]).toEqual([false, 2])
})

it('keeps the newest rows where an older answer comes late', async () => {
  let answerLate = () => {}
  const late = new Promise<ReplyEnvelope<{ id: number }[]>>(
    (resolve) => (answerLate = () => resolve({ ...yes, data: [{ id: 1 }] })),
  )
  const answers = [late, { ...yes, data: [{ id: 1 }, { id: 2 }] }]
  const ask = async () => answers.shift()
  const rows = take(() => useEditedRows<{ id: number }>({ of: ['late'], ask }))
  const loading = rows.load()
  await rows.takeNews()
  answerLate()
  await loading
  expect(rows.rows).toHaveLength(2)
})

it('saves what was put back after a save that was never answered', async () => {
  const { server, rows, save } = linesOnServer()
  await rows.load()
  rows.rows![0]!.text = 'mine'
  expect(await save(undefined)).toBe(false)
  rows.rows![0]!.text = 'line 1'
  expect([rows.isChanged(), await save(yes)]).toEqual([true, true])
  expect(server.lines[0]!.text).toBe('line 1')
})
