/*
 * Checks how the stored setting and the phone's language together decide the texts, the platform's
 * locale and what is stored, and that an open page follows a change.
 */
import { expect, it, vi } from 'vitest'
import { STORAGE } from '@/config/storage'
import { getLocale } from '@/platform/locale'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import { openPage, page, waitFor } from '@tests/app'
import { LANMSG, setLanguage, store } from './store'

// For the phone only the part before the first hyphen counts, so "zh-TW" gives Chinese, but
// "zh_CN" stays whole and gives English. A stored "zh-TW" is no "auto" and is not cut, hence
// English.
it.each([
  { stored: '', phone: 'zh-CN', lan: 'zh-CN' },
  { stored: '', phone: 'zh-Hans-CN', lan: 'zh-CN' },
  { stored: '', phone: 'zh-TW', lan: 'zh-CN' },
  { stored: '', phone: 'fr-FR', lan: 'en' },
  { stored: '', phone: 'zh_CN', lan: 'en' },
  { stored: 'en', phone: 'zh-CN', lan: 'en' },
  { stored: 'zh-CN', phone: 'en-US', lan: 'zh-CN' },
  { stored: 'zh', phone: 'en-US', lan: 'zh-CN' },
  { stored: 'zh-TW', phone: 'zh-TW', lan: 'en' },
])('speaks $lan with the setting "$stored" on a phone in $phone', ({ stored, phone, lan }) => {
  vi.spyOn(navigator, 'language', 'get').mockReturnValue(phone)
  if (stored) setStorageValue(STORAGE.lan, stored)
  setLanguage()
  expect(store.getCurLan).toBe(lan)
  expect(getLocale()).toBe(lan === 'en' ? 'en' : 'zh-Hans')
  expect(LANMSG.cancel).toBe(lan === 'en' ? 'Cancel' : '取消')
  expect(getStorageValue(STORAGE.lan)).toBe(stored || 'auto')
})

it('only tells the current setting when it is given a callback', () => {
  setLanguage('zh-CN')
  const callback = vi.fn()
  // The store still holds "zh-CN" in memory; `setLanguage` looks only in the storage and so
  // answers "auto".
  localStorage.clear()
  setLanguage('', callback)
  expect(callback).toBeCalledWith('auto')
  expect(getStorageValue(STORAGE.lan)).toBe('')
})

it('changes the texts of an open page at once, the platform’s bar included', async () => {
  await openPage('pages/common/language/index')
  page().getByText('语言设置')
  setLanguage('en')
  await waitFor(() => page().getByText('Language settings'))
})
