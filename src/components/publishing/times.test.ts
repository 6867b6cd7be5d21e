import { expect, it } from 'vitest'
import { chosenValues, timeColumns, timeOf } from './times'

const at = (now: string, ...places: number[]) => timeColumns(new Date(now), places)
const edges = (values: string[]) => [values.length, values[0], values.at(-1)]

it.each([
  ['first minute of tomorrow', '2025-03-06T09:05', [], '2025-03-07 09:05:00'],
  ['any time of another day', '2025-03-06T09:05', [0, 0, 1], '2025-03-08 00:00:00'],
  ['any minute of a later hour', '2025-03-06T09:05', [0, 0, 0, 1], '2025-03-07 10:00:00'],
  ['the last day', '2025-03-06T09:05', [0, 1, 4, 23, 59], '2025-04-05 23:59:00'],
  ['a wheel that has become shorter begins anew', '2025-03-06T09:05', [0, 1, 20], '2025-04-01 00:00:00'],
  ['the last day of a month', '2025-04-30T08:00', [], '2025-05-01 08:00:00'],
])('%s', (_, now, places, time) => {
  expect(timeOf(chosenValues(at(now, ...places), places))).toBe(time)
})

it('offers thirty days, across months and years', () => {
  const wheels = (now: string, ...places: number[]) =>
    at(now, ...places)
      .slice(0, 3)
      .map(({ values }) => edges(values))
  expect(wheels('2025-01-30T10:00')).toEqual([
    [1, '2025', '2025'],
    [3, '01', '03'],
    [1, '31', '31'],
  ])
  expect(wheels('2025-01-30T10:00', 0, 2)[2]).toEqual([1, '01', '01'])
  expect(wheels('2025-12-10T10:00')).toEqual([
    [2, '2025', '2026'],
    [1, '12', '12'],
    [21, '11', '31'],
  ])
  expect(wheels('2025-12-10T10:00', 1).slice(1)).toEqual([
    [1, '01', '01'],
    [9, '01', '09'],
  ])
})
