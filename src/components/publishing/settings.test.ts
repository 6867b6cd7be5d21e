/*
 * Checks that `missingText` accepts a scheduled time only while it lies ahead.
 */
import { expect, it } from 'vitest'
import { TaskType } from '@/types/publication'
import { asPublishAccount, missingText, newSettings } from './settings'
import { timeOf } from '@/components/forms/times'

it.each([
  ['asks for another time once the chosen one has passed', -1, '请设置闹钟'],
  ['takes a time that is still to come', 1, undefined],
])('%s', (_, years, missing) => {
  // A whole year either way keeps 2 January clearly past or future, whatever today's date.
  const publishTime = timeOf([String(new Date().getFullYear() + years), '01', '02', '03', '04'])
  // Snapchat needs neither title nor description, so only the time can be missing.
  const accounts = [asPublishAccount({ id: 1, platform: 'snapchat' })]
  expect(missingText({ ...newSettings(), accounts, taskType: TaskType.scheduled, publishTime })).toBe(missing)
})
