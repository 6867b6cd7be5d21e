import { expect, it } from 'vitest'
import { missingIn } from './receipt'

const own = { activityId: '34', activityMemberId: '3400' }
const whom = { receiveName: '小莫', receivePhone: '13800138000' }
const where = { state: 2, city: 3, district: '' }

it.each([
  [{ awardType: '3' }, '请输入姓名'],
  [{ awardType: '3', receiveName: '小莫' }, '请输入电话号码'],
  [{ awardType: '3', ...whom }, '请输入特殊备注'],
  [{ awardType: '3', ...whom, remark: '无' }, undefined],
  [{ awardType: '2', ...whom, remark: '无', state: '' }, '请选择省，市，区，街道'],
  [{ awardType: '2', ...whom, remark: '无', ...where }, '请输入详细地址'],
  [{ awardType: '2', ...whom, remark: '无', ...where, address: '文三路 90 号' }, undefined],
])('of the receipt %j misses %s', (receipt, missing) => {
  expect(missingIn({ ...own, ...receipt })).toBe(missing)
})
