import { expect, it } from 'vitest'
import { fittingKeywords, missingText, orderOf } from './campaign'

const lines = (count: number, from = 1) => Array.from({ length: count }, (_, index) => `k${from + index}`)

it.each([
  ['twenty lines', lines(20).join('\n'), lines(20).join('\n')],
  ['twenty lines and an empty one', `${lines(20).join('\n')}\n`, `${lines(20).join('\n')}\n`],
  ['too many', lines(25).join('\n'), lines(20).join('\n')],
  ['empty lines between', `\n${lines(19).join('\n\n')}\n  \nk21`, `\n${lines(19).join('\n\n')}\n  `],
])('keeps the keywords that fit: %s', (_, text, kept) => expect(fittingKeywords(text)).toBe(kept))

it.each([
  [{ bagType: '2' }, '请输入流量关键字'],
  [{ bagType: '2', keywords: ' \n ' }, '请输入流量关键字'],
  [{ bagType: '2', keywords: '\na' }, undefined],
  [{ bagType: '1', keywords: 'a' }, '请输入营销文案'],
  [{ bagType: '1', keywords: 'a', marketingTerm: 'b' }, undefined],
])('tells what %j still lacks', (campaign, missing) => expect(missingText(campaign)).toBe(missing))

it('orders what was composed, each written line a keyword', () => {
  const form = { shortVideoId: '7', bagType: '2', aiMarketingBagId: '3', marketingBagStartTime: '2027-01-31' }
  const texts = { keywords: 'a\n\n b,c', marketingTerm: 'of an earlier target' }
  expect(orderOf({ ...form, ...texts })).toEqual({
    orderType: 18,
    adsCampaignMarketingDTO: { ...form, keywords: 'a, b,c' },
  })
})
