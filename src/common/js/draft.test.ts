import { expect, test, vi } from 'vitest'
import { followChange } from '@/config/service/changes'
import { notices } from '@/platform/notice'
import { bridge } from '@/platform/webView/bridge'
import type { ReplyEnvelope } from '@/types/reply'
import { openPage, waitFor } from '@tests/app'
import { take } from '@tests/component'
import { loadedRecord, useSharedDraft } from './draft'
import type { Changes } from './editedRecord'
import { deepClone } from './util'

interface Script {
  id?: number
  text?: string
  voice?: number
  pictures?: string[]
}

const ok = <T>(data?: T) => ({ code: 0, data }) as ReplyEnvelope<T>

/** A server with one script, whose answers wait until they are let go. */
function scriptOnServer(first: Script) {
  const server = { script: first }
  const draft = loadedRecord<Script>(() => Promise.resolve(ok({ ...server.script })))
  const store = (body: Script) => {
    server.script = { ...server.script, ...body }
    return Promise.resolve(ok())
  }
  return { server, draft, store }
}

test('coming back takes over what another page has saved and keeps what was changed here', async () => {
  const { server, draft } = scriptOnServer({ id: 7, text: 'Hello', voice: 1, pictures: ['a'] })
  await draft.load()
  draft.data!.text = 'Hello there'
  server.script = { id: 7, text: 'Hello.', voice: 2, pictures: ['a', 'b'] }
  await draft.load()
  expect(draft.data).toEqual({ id: 7, text: 'Hello there', voice: 2, pictures: ['a', 'b'] })
  expect(draft.isChanged()).toBe(true)
})

test('in rows, what was changed here and what another page has saved come together', async () => {
  const row = (id: number, fields = {}) => ({ id, text: '', lines: [{ id: 1 }, { id: 2 }], ...fields })
  const server = { rows: [row(1), row(2)] as object[] }
  const draft = loadedRecord<{ rows: object[] }>(() => Promise.resolve(ok(deepClone(server))))
  await draft.load()
  draft.data!.rows = [row(1, { text: 'mine', lines: [{ id: 1, said: 'mine' }, { id: 2 }] }), row(2)]
  const theirs = [{ id: 1 }, { id: 2, said: 'theirs' }]
  server.rows = [row(3), row(2, { text: 'theirs' }), row(1, { text: 'theirs', lines: theirs })]
  await draft.load()
  const lines = [
    { id: 1, said: 'mine' },
    { id: 2, said: 'theirs' },
  ]
  expect(draft.data!.rows).toEqual([row(3), row(2, { text: 'theirs' }), row(1, { text: 'mine', lines })])

  // They take along what was changed in them.
  const { rows } = server
  Object.assign(server, { rows: undefined })
  await draft.load()
  expect(draft.data!.rows).toBeUndefined()
  server.rows = rows
  await draft.load()

  // Which rows there are is changed here now.
  draft.data!.rows = [row(2)]
  server.rows = [row(1), row(2), row(3)]
  await draft.load()
  expect(draft.data!.rows).toEqual([row(2)])
})

test('what was typed after a save outlives the next load, and an answer from before the save changes nothing', async () => {
  const { server, draft, store } = scriptOnServer({ text: 'one' })
  await draft.load()
  const early = { ...server.script }
  let answer: (reply: ReplyEnvelope<Script>) => void = () => {}
  const slow = loadedRecord<Script>(() => new Promise((resolve) => (answer = resolve)))
  const first = slow.load()
  answer(ok(early))
  await first
  const second = slow.load()
  slow.data!.text = 'two'
  await slow.save({ text: 'two' }, store)
  expect(slow.isChanged()).toBe(false)
  answer(ok(early))
  await second
  expect(slow.data!.text).toBe('two')
  slow.data!.text = 'three'
  const third = slow.load()
  answer(ok({ ...server.script }))
  await third
  expect(slow.data!.text).toBe('three')
})

test('a record begins with what an earlier page could not save, but for what was saved since', async () => {
  const { server, draft } = scriptOnServer({ text: 'one', voice: 1, pictures: ['a'] })
  expect(draft.changes()).toBeUndefined()
  await draft.load()
  expect(draft.changes()).toEqual({})
  draft.data!.text = 'two'
  const earlier = draft.changes({ voice: 2, pictures: ['a'], id: 7 })
  server.script.voice = 3
  const next = loadedRecord<Script>(() => Promise.resolve(ok(server.script)), { earlier })
  await next.load()
  expect(next.data).toEqual({ id: 7, text: 'two', voice: 3, pictures: ['a'] })
  expect(next.isChanged('text')).toBe(true)
  next.data!.text = 'one'
  await next.load()
  expect(next.data!.text).toBe('one')
})

test('in rows, what an earlier page could not save is there again beside what was saved since', async () => {
  const server = {
    lines: [
      { id: 1, text: 'one' },
      { id: 2, text: 'two' },
    ] as object[],
  }
  const open = (earlier?: Changes) =>
    loadedRecord<typeof server>(() => Promise.resolve(ok(deepClone(server))), { earlier })
  const before = open()
  await before.load()
  before.data!.lines = [
    { id: 1, text: 'mine' },
    { id: 2, text: 'mine too' },
  ]
  server.lines = [
    { id: 1, text: 'one', isDone: true },
    { id: 2, text: 'theirs' },
  ]
  const next = open(before.changes())
  await next.load()
  expect(next.data!.lines).toEqual([
    { id: 1, text: 'mine', isDone: true },
    { id: 2, text: 'theirs' },
  ])
})

test('nothing is saved before the record has come, and one save waits for the other', async () => {
  const { draft, store } = scriptOnServer({ text: 'stored' })
  expect(await draft.save({ text: '' }, store)).toBeUndefined()
  await draft.load()
  expect(draft.data!.text).toBe('stored')
  const order: string[] = []
  const slowly = (name: string) => async () => {
    order.push(`${name} begins`)
    await new Promise((resolve) => setTimeout(resolve, 5))
    order.push(`${name} ends`)
    return ok()
  }
  const inBackground = draft.save({ text: 'a' }, slowly('a'), { showLoading: false })
  expect(notices.loading).toBeUndefined()
  // Until then another tap would send it twice.
  const saving = draft.save({ text: 'b' }, slowly('b'))
  expect(notices.loading).toBeDefined()
  await Promise.all([inBackground, saving])
  expect(notices.loading).toBeUndefined()
  expect(order).toEqual(['a begins', 'a ends', 'b begins', 'b ends'])
})

test('in a frame a save waits for those of the app around it', async () => {
  const { server, draft, store } = scriptOnServer({ text: 'one' })
  await draft.load()
  let answer = () => {}
  const hostSaves = new Promise<void>((resolve) => (answer = resolve))
  vi.spyOn(bridge, 'hostSaves', 'get').mockReturnValue(hostSaves)
  const saving = draft.saveWhole({ voice: 2 }, store)
  await new Promise((resolve) => setTimeout(resolve, 5))
  server.script.text = 'from the app'
  answer()
  await saving
  expect(server.script).toEqual({ text: 'from the app', voice: 2 })
})

test('a refused save leaves the change unsaved', async () => {
  const { draft } = scriptOnServer({ text: 'stored' })
  await draft.load()
  draft.data!.text = 'new'
  await draft.save({ text: 'new' }, () => Promise.resolve({ code: 500 } as ReplyEnvelope))
  expect(draft.isChanged()).toBe(true)
})

test('what a save brings along shows once it is saved, unless the member has changed it meanwhile', async () => {
  const { draft, store } = scriptOnServer({ text: 'one', voice: 1 })
  await draft.load()
  const saves = [draft.save({ voice: 2 }, store), draft.save({ voice: 3, text: 'two' }, store)]
  draft.data!.text = 'mine'
  expect(draft.data!.voice).toBe(1)
  await Promise.all(saves)
  expect(draft.data).toEqual({ text: 'mine', voice: 3 })
})

test('what was typed after a save whose answer was lost outlives what that save has written', async () => {
  const { draft, store } = scriptOnServer({ text: 'one', voice: 1 })
  await draft.load()
  draft.data!.text = 'two'
  await draft.save({ text: 'two', voice: 2 }, async (body) => {
    await store(body)
    return undefined
  })
  draft.data!.text = 'two and more'
  await draft.load()
  expect(draft.data).toEqual({ text: 'two and more', voice: 2 })
  expect(draft.isChanged('text')).toBe(true)
})

test('a whole save has the record as it is when its turn comes, and what the server changes meanwhile stays', async () => {
  const { server, draft, store } = scriptOnServer({ id: 7, text: 'one', pictures: ['a'] })
  await draft.load()
  const earlier = draft.save({}, () => {
    draft.data!.pictures = ['b']
    return store({})
  })
  draft.data!.text = undefined
  const whole = draft.saveWhole({ voice: 2 }, (record) => {
    server.script = record
    draft.take({ ...record, id: 8 })
    return Promise.resolve(ok())
  })
  await Promise.all([earlier, whole])
  expect(server.script).toEqual({ id: 7, voice: 2, pictures: ['b'] })
  expect([draft.data, draft.isChanged()]).toEqual([{ id: 8, voice: 2, pictures: ['b'] }, false])
})

test('what was put back after a save without an answer is still to be saved, after a reload too', async () => {
  const { server, draft, store } = scriptOnServer({ text: 'one' })
  await draft.load()
  draft.data!.text = 'two'
  await draft.saveWhole({}, async (record) => {
    await store(record)
    return undefined
  })
  draft.data!.text = 'one'
  expect([server.script.text, draft.isChanged()]).toEqual(['two', true])
  const earlier = draft.changes()
  for (const opened of [draft, loadedRecord<Script>(() => Promise.resolve(ok(server.script)), { earlier })]) {
    await opened.load()
    expect([opened.data!.text, opened.isChanged()]).toEqual(['one', true])
  }
})

test('what is put back while its save is on its way is saved again, and nothing twice', async () => {
  const { server, draft, store } = scriptOnServer({ text: 'one' })
  await draft.load()
  const sent: unknown[] = []
  const send = (record: Script) => {
    sent.push(record.text)
    draft.data!.text = 'one'
    expect(draft.isChanged()).toBe(true)
    return store(record)
  }
  draft.data!.text = 'two'
  const saves = [draft.saveChanges(send), draft.saveChanges(send)]
  expect(await Promise.all(saves)).toEqual([undefined, undefined])
  expect([sent, server.script.text]).toEqual([['two', 'one'], 'one'])
})

test('a switch in a row stays as it was turned back during its save, though another row is unsaved', async () => {
  const server = {
    rows: [
      { id: 1, isOn: false, text: 'one' },
      { id: 2, isOn: false, text: 'two' },
    ],
  }
  const draft = loadedRecord<typeof server>(() => Promise.resolve(ok(deepClone(server))))
  await draft.load()
  draft.data!.rows[1]!.text = 'mine'
  draft.data!.rows[0]!.isOn = true
  await draft.saveRow('rows', { id: 1, isOn: true }, async (row) => {
    Object.assign(server.rows[0]!, row)
    draft.data!.rows[0]!.isOn = false
    await draft.load()
    server.rows[1]!.isOn = true
    return ok()
  })
  await draft.load()
  expect(draft.data!.rows).toEqual([
    { id: 1, isOn: false, text: 'one' },
    { id: 2, isOn: true, text: 'mine' },
  ])
})

test('a whole record is saved over its last news, and not at all where none come', async () => {
  const { server, draft, store } = scriptOnServer({ text: 'one', voice: 1 })
  await draft.load()
  server.script = { text: 'one', voice: 2 }
  draft.data!.text = 'two'
  await draft.saveWhole(({ voice }) => ({ pictures: [`of ${voice}`] }), store)
  expect(server.script).toEqual({ text: 'two', voice: 2, pictures: ['of 2'] })

  const deaf = loadedRecord<Script>(() => Promise.resolve(isHeard ? ok({ text: 'one' }) : undefined))
  let isHeard = true
  await deaf.load()
  isHeard = false
  const sent: Script[] = []
  const send = (record: Script) => Promise.resolve(ok<unknown>(sent.push(record)))
  expect([await deaf.saveWhole({ text: 'two' }, send), sent]).toEqual([undefined, []])
})

test('a shared record whose first load has failed comes with one that follows a slow save', async () => {
  await openPage('pages/common/questons/index')
  const answers = [undefined, ok({ text: 'one' })]
  const draft = take(() => useSharedDraft<Script>(['script'], () => Promise.resolve(answers.shift())))
  let save = () => {}
  void followChange(new Promise<void>((resolve) => (save = resolve)))
  await draft.load()
  expect([draft.failure, draft.data]).toEqual(['lost', undefined])
  save()
  await waitFor(() => expect(draft.data).toEqual({ text: 'one' }))
})
