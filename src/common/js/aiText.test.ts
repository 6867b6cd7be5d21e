/*
 * Runs `useAiText` against the test server through its whole course: pieces arriving, a stop, a
 * new start, failures, and what becomes of the old text. The waits are real time, measured against
 * the pauses of 500 ms in aiText.ts.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { beSignedIn, openPage, toastText, waitFor } from '@tests/app'
import { take } from '@tests/component'
import { server, setOffline } from '@tests/server'
import { useAiText } from './aiText'
import { SocketKind } from './util'

const frame = { prompt: 'A lamp for the night', languageId: 153, flag: 'open' }
const address = API.video.text.aiTextSK('1001')

beforeEach(async () => {
  await openPage('pages/common/questons/index')
  beSignedIn()
})

test('a text comes piece by piece, and can be stopped or begun anew without the old one', async () => {
  const writing = take(() => useAiText(SocketKind.script))
  // Not awaited, since the second start ends this one within its first pause: its promise resolves
  // to `false` and its frame is never sent.
  void writing.start(frame)
  expect(notices.loading?.text).toBe('加载中')
  await writing.start({ ...frame, prompt: 'Another lamp' })
  expect(notices.loading).toBeUndefined()
  expect(writing.isOn).toBe(true)
  await waitFor(() => expect(writing.isOn).toBe(false))
  expect(writing.text).toMatch(/^Another lamp\n.*take it home!$/s)

  server.world.pace = 20
  await writing.start(frame)
  writing.stop()
  const text = writing.text
  // Leaves time for late pieces, which must not change the text any more.
  await new Promise((resolve) => setTimeout(resolve, 60))
  expect(writing.text).toBe(text)
  expect(text.length).toBeLessThan(10)
})

test('a stop before the server has heard of it asks for nothing', async () => {
  const connect = vi.spyOn(server, 'connect')
  const writing = take(() => useAiText(SocketKind.script))
  const begun = writing.start(frame)
  writing.stop()
  await begun
  // Longer than the pause of 500 ms before connecting, so a timer left running would have called
  // `connect` by now.
  await new Promise((resolve) => setTimeout(resolve, 600))
  expect(connect).not.toHaveBeenCalled()
})

test.each([
  ['breaks off: what has come stays', () => server.failNext(address, { status: 500 }), /^A la/],
  ['cannot be opened', () => setOffline(true), /^$/],
])('the member hears when the connection %s', async (_, fail, text) => {
  fail()
  const writing = take(() => useAiText(SocketKind.script))
  await writing.start(frame)
  // `start` may already have resolved with the first piece; the break comes later and is seen only
  // by `isOn`.
  await waitFor(() => expect(writing.isOn).toBe(false))
  expect(toastText()).toBe('网络不佳，请重试！')
  expect(writing.text).toMatch(text)
})

// An end without any piece answers `false` and leaves "My lamp" alone. A first piece replaces it
// instead of being appended, hence the pattern that begins with "A ".
test.each([
  ['cannot be opened', () => setOffline(true), /^My lamp$/],
  [
    'brings nothing',
    () =>
      vi
        .spyOn(server, 'connect')
        .mockImplementationOnce((_, peer) => ({ receive: () => peer.send('[DONE]'), leave: () => {} })),
    /^My lamp$/,
  ],
  ['brings a new one', () => {}, /^A /],
])('a text that was worked on stays until another begins: the connection %s', async (_, prepare, text) => {
  prepare()
  const writing = take(() => useAiText(SocketKind.script))
  writing.text = 'My lamp'
  const begun = writing.start(frame)
  // By now the connection has been tried, but the frame waits for a second pause, so no piece can
  // have come.
  await new Promise((resolve) => setTimeout(resolve, 600))
  expect(writing.text).toBe('My lamp')
  await begun
  expect(writing.text).toMatch(text)
})
