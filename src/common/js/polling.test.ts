import { expect, test, vi } from 'vitest'
import { back, open } from '@/platform/pages'
import type { ReplyEnvelope } from '@/types/reply'
import { openPage, waitFor } from '@tests/app'
import { take } from '@tests/component'
import { usePolling } from './polling'

const rate = (data: number) => ({ code: 0, data }) as ReplyEnvelope<number>

async function follow(answers: (ReplyEnvelope<number> | undefined)[], isPersistent = false) {
  await openPage('pages/common/questons/index')
  const seen: (number | undefined)[] = []
  const ask = vi.fn(() => Promise.resolve(answers.shift()))
  const polling = take(() =>
    usePolling<number>({
      every: 1,
      ask,
      isPersistent,
      take(data) {
        seen.push(data)
        return data !== 100
      },
    }),
  )
  void polling.start()
  return { polling, seen, ask }
}

test.each([
  ['the work is done', [rate(40), rate(100), rate(0)], [40, 100]],
  [
    'the server refuses, though not for lost answers',
    [rate(40), undefined, rate(60), { code: 500 } as never],
    [40, 60],
  ],
])('it asks until %s', async (_, answers, expected) => {
  const { polling, seen, ask } = await follow(answers)
  await waitFor(() => expect(polling.isOn.value).toBe(false))
  expect(seen).toEqual(expected)
  const asked = ask.mock.calls.length
  await new Promise((resolve) => setTimeout(resolve, 10))
  expect(ask).toHaveBeenCalledTimes(asked)
})

test('it can go on after a refusal', async () => {
  const { polling, seen } = await follow([rate(40), { code: 500 } as never, rate(100)], true)
  await waitFor(() => expect(polling.isOn.value).toBe(false))
  expect(seen).toEqual([40, 100])
})

test('it rests while another page lies over its own', async () => {
  const { polling, ask } = await follow(Array.from({ length: 1e5 }, () => rate(1)))
  open('pages/common/policy/index')
  void polling.start()
  const asked = ask.mock.calls.length
  await new Promise((resolve) => setTimeout(resolve, 20))
  expect(ask).toHaveBeenCalledTimes(asked)
  back()
  await waitFor(() => expect(ask.mock.calls.length).toBeGreaterThan(asked))
  polling.stop()
})
