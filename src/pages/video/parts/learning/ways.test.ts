import { expect, it } from 'vitest'
import type { Route } from '@/app/pages'
import { BarStep, stepWayOf } from './ways'

const GOODS = 'pages/video/learningMatrix/setTakeGoods/index'
const ACCOUNTS = 'pages/video/learningMatrix/accounts/index'
const EDITOR = 'pages/video/learningMatrix/setCamera/index'
const FIGURE = 'pages/video/learningMatrix/chooseImage/index'

const task = { id: 7, sourceVideoType: 1, sourceVideoParseStatus: 3 } as const

it.each<[step: BarStep, ways: (Route | undefined)[]]>([
  [BarStep.goods, [undefined, undefined, undefined]],
  [BarStep.accounts, [GOODS, undefined, undefined]],
  [BarStep.source, [GOODS, ACCOUNTS, undefined]],
  [BarStep.figure, [EDITOR, undefined, undefined]],
  [BarStep.materials, [EDITOR, FIGURE, undefined]],
])('leads from step %i back to those before it', (step, ways) => {
  const isLater = step > BarStep.source
  const taps = isLater ? [4, 5, 6] : [1, 2, 3]
  expect(taps.map((tapped) => stepWayOf(tapped, step, { id: 7, task }))).toEqual(
    ways.map((way) => way && { [isLater ? 'open' : 'replace']: way, query: { cutId: 7 } }),
  )
})
