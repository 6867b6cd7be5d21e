import { expect, it, vi } from 'vitest'
import { inTurn } from './tabs'

const refuse = () => Promise.reject(new DOMException('The request was denied.', 'SecurityError'))

it.each([
  ['where the browser, which keeps nothing of the site, refuses locks', { request: refuse, query: refuse }],
  ['where it has none', undefined],
])('runs one after the other, and nothing twice, %s', async (_, locks) => {
  vi.stubGlobal('navigator', { locks })
  const said: string[] = []
  const say = (text: string) => () => {
    said.push(text)
    return text === 'lost' ? refuse() : Promise.resolve(text)
  }
  const lost = inTurn('payment', say('lost'))
  const paid = inTurn('payment', say('paid'))
  await expect(lost).rejects.toThrow('denied')
  expect(await paid).toBe('paid')
  expect(said).toEqual(['lost', 'paid'])
})
