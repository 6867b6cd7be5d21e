/*
 * Checks the language tables and textAt: nested lookup, texts missing in one language, and keys
 * computed at run time.
 */
import { expect, test } from 'vitest'
import { LANMSG_EN, LANMSG_ZH, textAt } from '@/app/messages'
import { LANMSG, setLanguage } from '@/app/store'

test('texts are read by key path in either language', () => {
  expect([LANMSG_ZH.home.title.video, LANMSG_EN.home.title.video]).toEqual(['爆卖视频', 'Hot Videos'])
  // These namespaces have keys named like the languages of the tables.
  expect([LANMSG_ZH.liveLanguage.en, LANMSG_EN.liveLanguage.zh]).toEqual(['英语', 'Chinese'])
  expect(LANMSG_EN.language['zh-CN']).toBe('简体中文')
})

test('a text that a language lacks reads as empty', () => {
  expect(LANMSG_ZH.saleGoodsAuth).toBe('带货')
  expect(LANMSG_EN.saleGoodsAuth).toBe('')
  expect(LANMSG_ZH.my.thirdInfoNickNameTips).toBe('')
})

test('keys built from values', () => {
  setLanguage('en')
  expect(textAt(LANMSG, `comAccountMaster${1}`)).toBe('MA')
  // Each key fails differently: the first and 7 have no text, 'constructor' finds an inherited
  // function, and 'home' is a namespace. textAt returns strings alone.
  for (const key of ['comAccountMaster2', 'constructor', 'home', 7]) expect(textAt(LANMSG, key)).toBe('')
})
