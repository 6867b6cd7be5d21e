import { DRAWN } from './pictures'
import type { DevProduct } from './products'
import type { Text } from './text'

/** Samples are paid for in the app. */
export const SAMPLE_CURRENCY = '¥'

/** Accounts that sell one of these through a link have to sell its category; the others sell anywhere. */
export const CATEGORIES: Partial<Record<string, Text[]>> = {
  'mushroom-lamp': [
    { zh: '家居', en: 'Home' },
    { zh: '灯具', en: 'Lamps' },
    { zh: '小夜灯', en: 'Night lights' },
  ],
  lipstick: [
    { zh: '美妆', en: 'Beauty' },
    { zh: '彩妆', en: 'Make-up' },
    { zh: '口红', en: 'Lipstick' },
  ],
}

export const PARAMETERS: { name: Text; of: (product: DevProduct) => Text }[] = [
  { name: { zh: '商品编号', en: 'Product number' }, of: ({ code }) => same(code) },
  { name: { zh: '发货地', en: 'Ships from' }, of: () => ({ zh: '中国 宁波', en: 'Ningbo, China' }) },
  {
    name: { zh: '发货时效', en: 'Dispatch' },
    of: () => ({ zh: '付款后48小时内', en: 'Within 48 hours of payment' }),
  },
  {
    name: { zh: '包装', en: 'Packaging' },
    of: () => ({
      zh: '独立彩盒，内衬环保纸浆托，可直接作为礼品送出',
      en: 'A printed box of its own with a moulded paper inlay, ready to be given away',
    }),
  },
  { name: { zh: '质保', en: 'Warranty' }, of: () => ({ zh: '12个月', en: '12 months' }) },
]

const same = (text: string): Text => ({ zh: text, en: text })

/** Names of pictures in media/, without their ending: the product alone, then what else shows it. */
export function picturesOf({ name }: DevProduct, format: '' | '-wide' = ''): string[] {
  const drawn = DRAWN.includes(name) ? [1, 2, 3, 4].map((n) => `pictures/${name}-${n}${format}`) : []
  return [`products/${name}`, ...drawn]
}
