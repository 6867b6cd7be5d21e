import { expect, test } from 'vitest'
import { checkPassword, checkPhone } from './checks'
import { getMediaType } from './conveniences'

test.each([
  ['abcd1234', true],
  ['ABCDEFGH12345678', true],
  ['abc1234', false],
  ['ABCDEFGH123456789', false],
  ['abcdefgh', false],
  ['12345678', false],
  ['abcd123!', false],
  ['密码abcd1234', false],
])('the password %s is accepted: %s', (password, valid) => {
  expect(checkPassword(password)).toBe(valid)
})

test('the length of a phone number counts in known zones only', () => {
  expect(checkPhone('13800138000', '+86')).toBe(true)
  expect(checkPhone('1380013800', '+86')).toBe(false)
  expect(checkPhone('123', '+1')).toBe(true)
})

test.each([
  ['Clip.MP4', 'VIDEO'],
  ['https://a.b/cover.jpg?from=clip.mov', 'VIDEO'],
  ['photo.JPEG', 'PIC'],
  ['photo.avif', 'PIC'],
  ['voice.wav', undefined],
])('%s is of kind %s', (name, kind) => {
  expect(getMediaType(name)).toBe(kind)
})
