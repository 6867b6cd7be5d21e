import { expect, test } from 'vitest'
import { store } from '@/app/store'
import { getLiveLanguageOptions } from '@/common/js/liveOptions'
import { checkValueToLabel, GetComtem, getPublishStatusOptions } from './options'

test('labels speak the language in which their list was made', () => {
  store.setLan('zh-CN')
  const chinese = getPublishStatusOptions()
  store.setLan('en')
  expect(GetComtem(5, chinese)).toBe('发布失败')
  expect(GetComtem(5, getPublishStatusOptions())).toBe('Failed')
  expect(getLiveLanguageOptions()[12]).toEqual({ value: 'zh', id: '152', text: 'Chinese' })
})

test('values are found with their kind', () => {
  const platforms = [{ dictValue: '1', dictLabel: 'TikTok' }]
  expect(GetComtem('1', platforms, 'dictValue', 'dictLabel')).toBe('TikTok')
  expect(GetComtem(1, platforms, 'dictValue', 'dictLabel')).toBe('')
  expect(GetComtem(1, undefined)).toBe('')
  expect(checkValueToLabel('', [{ value: '', text: 'All' }])).toBeUndefined()
  expect(checkValueToLabel(0, [{ value: 0, text: 'Open' }])).toBe('Open')
})
