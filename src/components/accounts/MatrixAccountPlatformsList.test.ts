/*
 * Mounts the account list over reactive groups and tabs, taps its marks and reads back what is
 * chosen. The list writes `choose` on the accounts and `selectStatus` on the tabs, so the tests
 * read both from the objects they passed in. A text such as '12' holds one digit for each
 * platform: 0 for none chosen, 1 for some, 2 for all.
 */
import userEvent from '@testing-library/user-event'
import { expect, it } from 'vitest'
import { reactive } from 'vue'
import type { MatrixAccount, PlatformAccountGroup } from '@/types/matrix'
import { page, tap } from '@tests/app'
import { mountIn } from '@tests/component'
import { isChosen, accountsOf, tabsOf } from './matrixChoice'
import MatrixAccountPlatformsList from './MatrixAccountPlatformsList.vue'

const account = (id: number, fields: Partial<MatrixAccount> = {}): MatrixAccount => ({
  id,
  platform: 'tiktok',
  nickName: `account${id}`,
  displayList: true,
  ...fields,
})

/**
 * `canChoose` refuses an account only when all three hold and it is not chosen already.
 */
const EXPIRED = { publish2Tiktok: 1, feeFlag: 1, cloudPhoneExpireStatus: 3 }

function show(groups: PlatformAccountGroup[], showSelect = true) {
  const listData = reactive(groups)
  const platforms = reactive(tabsOf(listData))
  mountIn(MatrixAccountPlatformsList, { platforms, listData, showSelect })
  const mark = (name: string) => page().findByRole('checkbox', { name })
  return {
    tapMark: async (name: string) => userEvent.click(await mark(name)),
    /** Of the first platform. */
    chosen: () =>
      accountsOf(listData[0]!)
        .filter(isChosen)
        .map(({ id }) => id),
    boxes: () => platforms.map(({ selectStatus }) => selectStatus).join(''),
  }
}

it('chooses all accounts of a platform at once, or single ones with their followers', async () => {
  const { tapMark, chosen, boxes } = show([
    {
      platform: 'tiktok',
      shortVideoAccountList: [account(1, { childList: [account(2)] }), account(3, EXPIRED)],
    },
    { platform: 'youtube', shortVideoAccountList: [account(4, { choose: true })] },
  ])
  expect(boxes()).toBe('02')
  await tapMark('account2')
  // The follower is marked without its master: one of three accounts makes the box 1.
  expect([chosen(), boxes()]).toEqual([[2], '12'])
  // What is chosen in part is given up, masters and followers alike.
  await tapMark('tiktok')
  expect([chosen(), boxes()]).toEqual([[], '02'])
  await tapMark('tiktok')
  // Account 3 can't be chosen and stays out, yet the box says 2: `toggleAll` sets it outright,
  // where `statusOf` would count account 3 and give 1.
  expect([chosen(), boxes()]).toEqual([[1, 2], '22'])
  await tapMark('tiktok')
  expect([chosen(), boxes()]).toEqual([[], '02'])
})

it('keeps accounts out of reach that are not listed or have lost their phone, but for giving them up', async () => {
  const { tapMark, chosen, boxes } = show([
    {
      platform: 'tiktok',
      shortVideoAccountList: [
        account(1, { ...EXPIRED, choose: true }),
        account(2, { displayList: false }),
        account(3, EXPIRED),
      ],
    },
  ])
  // The unlisted account 2 counts as well, so one chosen of three gives 1.
  expect([chosen(), boxes()]).toEqual([[1], '1'])
  expect(page().queryByText('account2')).toBeNull()
  await tap('account3')
  await tapMark('account1')
  expect([chosen(), boxes()]).toEqual([[], '0'])
  // Account 1 passed `canChoose` only because it was chosen. Now that it is given up, this tap
  // can't bring it back.
  await tap('account1')
  expect(chosen()).toEqual([])
})

it('is only to be read where nothing is chosen, and names the country of masters alone', async () => {
  const site = { isMaster: '1', siteName: '美国' } as const
  const follower = account(2, { isMaster: '0', siteName: '英国' })
  const master = account(1, { ...site, childList: [follower] })
  const { chosen } = show([{ platform: 'tiktok', shortVideoAccountList: [master] }], false)
  // `expect.anything()` matches whatever is not null or undefined, so the master's country must be
  // on the page.
  expect([page().queryByText('美国'), page().queryByText('英国')]).toEqual([expect.anything(), null])
  await tap('account1')
  expect(page().queryByRole('checkbox')).toBeNull()
  expect(chosen()).toEqual([])
})
