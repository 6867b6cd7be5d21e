/*
 * Checks in a table how `grantsOf` turns the fields of an account into the state, note and button
 * of its right to sell.
 */
import { beforeEach, expect, test } from 'vitest'
import { store } from '@/app/store'
import { grantsOf } from './grants'

// The expected texts are Chinese, and `grantsOf` reads them from the current language.
beforeEach(() => store.setLan('zh-CN'))

const OWN = { accountType: 1, videoAuth: 1, videoFlag: 1, saleAuth: 1 }

test.each([
  [{ ...OWN, saleFlag: 1, validateStatus: 1 }, 'granted', '', '更新授权'],
  [{ ...OWN, saleFlag: 0, validateStatus: 1 }, 'missing', '', '更新授权'],
  [{ ...OWN, saleFlag: 1, validateStatus: 3 }, 'checking', '验证中，请等候', '更新授权'],
  [{ ...OWN, validateStatus: 2 }, 'missing', '授权失败，请重试', '去授权'],
  [{ ...OWN, validateStatus: 0 }, 'missing', '授权后才可以发布带货视频', '去授权'],
  [{ ...OWN, accountType: 2, validateStatus: 0 }, 'missing', '授权后才可以发布带货视频', undefined],
  [{ ...OWN, saleAuth: 0 }, 'missing', '', undefined],
])('to sell with %j is %s: "%s", "%s"', (fields, state, note, update) => {
  // The order of the result is fixed: drainage first, selling second.
  const [drainage, selling] = grantsOf({ id: 1, platform: 'tiktok', ...fields })
  expect(selling).toMatchObject({ state, note, isOff: !fields.saleAuth })
  expect(selling?.update?.text).toBe(update)
  // `videoAuth` is 1 in each row, so only the account's type decides here.
  expect(drainage?.update?.text).toBe(fields.accountType === 1 ? '更新授权' : undefined)
})
