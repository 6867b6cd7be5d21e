import { expect, it } from 'vitest'
import { fittingKeywords, isWritten, orderOf } from './campaign'

const lines = (count: number, from = 1) => Array.from({ length: count }, (_, index) => `k${from + index}`)

it.each([
  ['twenty lines', lines(20).join('\n'), lines(20).join('\n')],
  ['twenty lines and an empty one', `${lines(20).join('\n')}\n`, `${lines(20).join('\n')}\n`],
  ['too many', lines(25).join('\n'), lines(20).join('\n')],
  ['empty lines between', `\n${lines(19).join('\n\n')}\n  \nk21`, `\n${lines(19).join('\n\n')}\n  `],
])('keeps the keywords that fit: %s', (_, text, kept) => expect(fittingKeywords(text)).toBe(kept))

it.each([
  [{ bagType: '2' }, false],
  [{ bagType: '2', keywords: ' \n ' }, false],
  [{ bagType: '2', keywords: '\na' }, true],
  [{ bagType: '1', keywords: 'a' }, false],
  [{ bagType: '1', keywords: 'a', marketingTerm: 'b' }, true],
])('knows whether %j has all its texts', (campaign, ready) => expect(isWritten(campaign)).toBe(ready))

it('orders what was composed, each written line a keyword', () => {
  const form = { shortVideoId: '7', bagType: '2', aiMarketingBagId: '3', marketingBagStartTime: '2027-01-31' }
  const texts = { keywords: 'a\n\n b,c', marketingTerm: 'of an earlier target' }
  expect(orderOf({ ...form, ...texts })).toEqual({
    orderType: 18,
    adsCampaignMarketingDTO: { ...form, keywords: 'a, b,c' },
  })
})
