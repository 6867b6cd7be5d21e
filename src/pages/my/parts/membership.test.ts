/*
 * Each row passes one membership to both functions. The second holds an expired 月会员, a package
 * with a picture of its own, yet no badge is expected because only a running membership shows one.
 */
import { expect, it } from 'vitest'
import { setLanguage } from '@/app/store'
import { badgeOf, membershipLine } from './membership'

it.each([
  [
    { vipMember: 2, vipId: 5, expireDay: 12, vipName: '季度会员' },
    '您的数字人服务有限期还剩12天',
    '立即续费',
    'season',
  ],
  [{ vipMember: 1, vipId: 5, vipName: '月会员' }, '您的数字人订阅服务已过期', '立即续费', undefined],
  [{ vipMember: 1 }, '订阅数字人服务，带货快人一步', '立即开通', undefined],
  [{}, '订阅数字人服务，带货快人一步', '立即开通', undefined],
])('says of the membership %j "%s"', (vip, title, action, badge) => {
  setLanguage('zh-CN')
  expect(membershipLine(vip)).toEqual({ title, action })
  expect(badgeOf(vip)).toBe(badge && `static/my/${badge}.png`)
})
