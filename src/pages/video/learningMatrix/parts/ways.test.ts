import { expect, it } from 'vitest'
import type { Route } from '@/app/pages'
import { BarStep, stepWayOf } from './ways'

const GOODS = 'pages/video/learningMatrix/setTakeGoods/index'
const ACCOUNTS = 'pages/video/learningMatrix/accounts/index'
const EDITOR = 'pages/video/learningMatrix/setCamera/index'
const REDRAW = 'pages/video/redrawingVideo/setRddrawingVideo/index'
const FIGURE = 'pages/video/learningMatrix/chooseImage/index'
const MATERIALS = 'pages/video/learningMatrix/material/show'

const task = { id: 7, sourceVideoType: 1, sourceVideoParseStatus: 3 } as const

it.each<[page: Route, step: BarStep, ways: (Route | undefined)[]]>([
  [GOODS, BarStep.goods, [undefined, undefined, undefined]],
  [ACCOUNTS, BarStep.accounts, [GOODS, ACCOUNTS, undefined]],
  [EDITOR, BarStep.source, [GOODS, ACCOUNTS, EDITOR]],
  [REDRAW, BarStep.source, [GOODS, ACCOUNTS, undefined]],
  [FIGURE, BarStep.figure, [EDITOR, undefined, undefined]],
  [MATERIALS, BarStep.materials, [EDITOR, FIGURE, undefined]],
])('leads from %s by its steps', (page, step, ways) => {
  const isLater = step > BarStep.source
  const taps = isLater ? [4, 5, 6] : [1, 2, 3]
  expect(taps.map((tapped) => stepWayOf(tapped, step, page, { id: 7, task }))).toEqual(
    ways.map((way) => way && { [isLater ? 'open' : 'replace']: way, query: { cutId: 7 } }),
  )
})
