import { expect, it } from 'vitest'
import { chosenValues, timeColumns, timeOf, valuesOf } from './times'

const at = (now: string, ...stand: string[]) => timeColumns(new Date(now), stand, 1)
const edges = (values: string[]) => [values.length, values[0], values.at(-1)]

it.each([
  ['first minute of tomorrow', '2025-03-06T09:05', '', '2025-03-07 09:05:00'],
  ['any time of another day', '2025-03-06T09:05', '2025-03-08 02:01', '2025-03-08 02:01:00'],
  [
    'no time before that of now on the first day',
    '2025-03-06T09:05',
    '2025-03-07 02:01',
    '2025-03-07 09:05:00',
  ],
  ['any minute of a later hour', '2025-03-06T09:05', '2025-03-07 10:01', '2025-03-07 10:01:00'],
  ['the last day', '2025-03-06T09:05', '2025-04-05 23:59', '2025-04-05 23:59:00'],
  [
    'the first day of a month without that day',
    '2025-03-06T09:05',
    '2025-04-20 23:59',
    '2025-04-01 23:59:00',
  ],
  ['the last day of a month', '2025-04-30T08:00', '', '2025-05-01 08:00:00'],
])('%s', (_, now, wanted, time) => {
  const stand = valuesOf(wanted)
  expect(timeOf(chosenValues(at(now, ...stand), stand))).toBe(time)
})

it('offers thirty days, across months and years', () => {
  const wheels = (now: string, ...stand: string[]) =>
    at(now, ...stand)
      .slice(0, 3)
      .map(({ values }) => edges(values))
  expect(wheels('2025-01-30T10:00')).toEqual([
    [1, '2025', '2025'],
    [3, '01', '03'],
    [1, '31', '31'],
  ])
  expect(wheels('2025-01-30T10:00', '2025', '03')[2]).toEqual([1, '01', '01'])
  expect(wheels('2025-12-10T10:00')).toEqual([
    [2, '2025', '2026'],
    [1, '12', '12'],
    [21, '11', '31'],
  ])
  expect(wheels('2025-12-10T10:00', '2026').slice(1)).toEqual([
    [1, '01', '01'],
    [9, '01', '09'],
  ])
})
