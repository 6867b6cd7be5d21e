import { beforeEach, expect, it } from 'vitest'
import { relaunch } from '@/platform/pages'
import { sleep } from '@/platform/sleep'
import type { ReplyEnvelope } from '@/types/reply'
import { openPage, waitFor } from '@tests/app'
import { take } from '@tests/component'
import { useSavedRows } from './savedRows'

interface Shot {
  id: number
  text: string
  videos?: string[]
}

/** A server with two shots, the newer first, which answers each save when the test says how. */
function shotsOnServer() {
  const server = {
    shots: [
      { id: 9, text: 'nine' },
      { id: 4, text: 'four' },
    ] as Shot[],
    sent: [] as Shot[],
    answers: [] as ((code?: number) => void)[],
  }
  const openRows = () =>
    take(() =>
      useSavedRows<Shot>({
        of: ['shots'],
        ask: () => Promise.resolve({ code: 0, data: server.shots.map((shot) => ({ ...shot })) }),
        send(shot) {
          server.sent.push({ ...shot })
          return new Promise<ReplyEnvelope | undefined>((resolve) =>
            server.answers.push((code) => {
              if (code === 0) server.shots = server.shots.map((one) => (one.id === shot.id ? shot : one))
              resolve(code === undefined ? undefined : { code })
            }),
          )
        },
      }),
    )
  return { server, openRows }
}

const answered = (server: { answers: unknown[] }, count: number) =>
  waitFor(() => expect(server.answers).toHaveLength(count))

beforeEach(() => openPage('pages/common/questons/index'))

it('sends a row once at a time while it is edited, its newest state last', async () => {
  const { server, openRows } = shotsOnServer()
  const shots = openRows()
  await shots.load()
  expect(shots.rows?.map(({ id }) => id)).toEqual([9, 4])
  for (const text of ['n', 'ni', 'nin']) {
    shots.rows![0]!.text = text
    if (text === 'n') shots.storeSoon()
    await answered(server, 1)
  }
  const isStored = shots.storeAll()
  server.answers[0]!(0)
  await answered(server, 2)
  server.answers[1]!(0)
  expect(await isStored).toBe(true)
  expect(server.sent.map(({ text }) => text)).toEqual(['n', 'nin'])
})

it('keeps what the server has not taken, also when its page has closed, and sends it with the next visit', async () => {
  const { server, openRows } = shotsOnServer()
  const shots = openRows()
  await shots.load()
  shots.rows![1]!.text = 'mine'
  const isStored = shots.storeAll()
  await answered(server, 1)
  server.answers[0]!()
  expect(await isStored).toBe(false)
  expect(shots.failureOf(4)).toBe('lost')

  relaunch('pages/common/questons/index')
  await answered(server, 2)
  server.answers[1]!(500)
  const again = openRows()
  await again.load()
  expect(again.rows?.map(({ text }) => text)).toEqual(['nine', 'mine'])
  await answered(server, 3)
  server.answers[2]!(0)
  expect(await again.storeAll()).toBe(true)
  expect(server.shots[1]).toEqual({ id: 4, text: 'mine' })
})

it('tries a row once more whose save had failed before the member goes on, while others are under way', async () => {
  const { server, openRows } = shotsOnServer()
  const shots = openRows()
  await shots.load()
  for (const shot of shots.rows!) shot.text = 'mine'
  void shots.storeAll()
  await answered(server, 2)
  server.answers[0]!()
  await sleep(0)
  const isStored = shots.storeAll()
  server.answers[1]!(0)
  await answered(server, 3)
  server.answers[2]!(0)
  expect(await isStored).toBe(true)
  expect(server.shots.map(({ text }) => text)).toEqual(['mine', 'mine'])
})

it('takes over what another page has added to a row whose text is still unsaved', async () => {
  const { server, openRows } = shotsOnServer()
  const shots = openRows()
  await shots.load()
  shots.rows![0]!.text = 'mine'
  server.shots[0]!.videos = ['clip.mp4']
  await shots.load()
  await answered(server, 1)
  expect(server.sent).toEqual([{ id: 9, text: 'mine', videos: ['clip.mp4'] }])
})

it('deletes a row after what it was sent before, and sends nothing of it any more', async () => {
  const { server, openRows } = shotsOnServer()
  const shots = openRows()
  await shots.load()
  shots.rows![0]!.text = 'mine'
  void shots.storeAll()
  await answered(server, 1)
  const deletions: number[] = []
  const isDeleted = shots.remove(9, () => {
    deletions.push(9)
    return Promise.resolve({ code: 0 })
  })
  shots.rows![0]!.text = 'more'
  expect(deletions).toEqual([])
  server.answers[0]!(0)
  expect(await isDeleted).toBe(true)
  expect(await shots.storeAll()).toBe(true)
  expect(shots.rows?.map(({ id }) => id)).toEqual([4])
  expect(server.sent).toHaveLength(1)
})
