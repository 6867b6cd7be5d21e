import { describe, expect, test } from 'vitest'
import {
  FormatAmount,
  FormatDate,
  FormatNumber,
  FormatYMD,
  formatDuration,
  getEmailSuffix,
  getFirstStr,
  getLastStr,
  secondsOf,
  setRange,
  sumText,
} from './formats'

test.each([
  [1234.5, '1,234.5'],
  ['1234.567', '1,234.567'],
  ['1234.', '1,234.00'],
  [1_000_000, '1,000,000.00'],
  [-123, '-123.00'],
  [-123456, '-123,456.00'],
  [0, '0.00'],
  ['--', '--'],
  ['', '--'],
  [undefined, '--'],
  ['free', '--'],
])('the number %s reads %s', (value, text) => {
  expect(FormatNumber(value)).toBe(text)
})

test.each([
  [undefined, '0.00', 0],
  [0, '0.00', 0],
  [9999, '9,999.00', 9999],
  [-500, '-500.00', -500],
  [10000, '1w', '1w'],
  [10002.74, '1.000274w', '1.000274w'],
  ['15000', '1.5w', '1.5w'],
  [-12345, '-1.2345w', '-1.2345w'],
])('the amount %s reads %s, as a counter %s', (value, money, counter) => {
  expect(FormatAmount(value)).toBe(money)
  expect(FormatAmount(value, 2)).toBe(counter)
})

test('amounts add up to the cent, those that are written as texts too', () => {
  expect(sumText([0.1, '0.2', undefined, 15])).toBe('15.30')
})

describe('dates', () => {
  const date = new Date(2024, 0, 2, 9, 5, 7)

  test.each([date, date.getTime(), date.toISOString(), '2024-01-02 09:05:07', '2024/01/02 09:05:07'])(
    'the moment %s reads in local time',
    (value) => {
      expect(FormatDate(value)).toBe('2024-01-02 09:05:07')
      expect(FormatDate(value, true)).toBe('09:05:07')
      expect(FormatYMD(value)).toBe('2024-01-02')
    },
  )

  test.each([
    ['ch', '2024-01-02'],
    ['.', '2024.01.02'],
    ['', '01/02/2024'],
  ])('the separator "%s" gives %s', (separator, text) => {
    expect(FormatYMD('2024-01-02', separator)).toBe(text)
    expect(FormatYMD('20240102', separator)).toBe('01/02/2024')
  })

  test('what is no date reads as nothing', () => {
    for (const value of [0, '', 'null', '--', null, undefined, 'soon'])
      expect([FormatDate(value), FormatYMD(value)]).toEqual(['--', '--'])
    expect(FormatYMD('1900-06-01')).toBe('--')
  })
})

test.each([
  [3600, '01:00:00'],
  [59.9, '00:00:59'],
  [360_061, '100:01:01'],
  [-1, -1],
  ['75', '75'],
  [undefined, undefined],
])('the duration %s reads %s', (seconds, text) => {
  expect(formatDuration(seconds)).toBe(text)
})

test.each([
  ['01:05', 65],
  ['12:00', 720],
  [undefined, 0],
])('a playing time of %s is %i seconds', (time, seconds) => {
  expect(secondsOf(time)).toBe(seconds)
})

test('pieces of phone numbers and mail addresses', () => {
  expect(`${getFirstStr('13800138000')}****${getLastStr('13800138000')}`).toBe('138****8000')
  expect([getFirstStr('12'), getLastStr('123'), getLastStr(undefined)]).toEqual(['', '', ''])
  expect(['a@b@c.de', '@c.de', 'none', null].map(getEmailSuffix)).toEqual(['@c.de', '@c.de', '', ''])
})

test.each([
  ['$1.20', '$3.40', '$1.20 ~ $3.40'],
  ['$5.00', '$5.00', '$5.00'],
  ['$5.00', '€5.00', '$5.00'],
  [undefined, undefined, ''],
])('the bounds %s and %s read %s', (minProfit, maxProfit, text) => {
  expect(setRange({ minProfit, maxProfit }, 'Profit')).toBe(text)
})
