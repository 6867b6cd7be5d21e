import userEvent from '@testing-library/user-event'
import { expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import type { SendPlatform, ShortVideoAccount } from '@/types/thirdAccount'
import { page, tap, toastText } from '@tests/app'
import { mountIn } from '@tests/component'
import { setEndInView } from '@tests/intersection'
import SendPlatforms from './SendPlatforms.vue'

const account = (id: number, fields: Partial<ShortVideoAccount> & { disabled?: boolean } = {}) => ({
  id,
  platform: 'tiktok',
  nickName: `account${id}`,
  isMaster: '1' as const,
  ...fields,
})

it('takes one account of each platform, masters and followers alike', async () => {
  setEndInView(true)
  const platforms: SendPlatform[] = reactive([
    {
      dictLabel: 'tiktok',
      dictValue: 'tiktok',
      selectiD: '',
      shortVideoAccountList: [account(1, { childList: [account(2)] }), account(3, { disabled: true })],
    },
    { dictLabel: 'youtube', dictValue: 'youtube', selectiD: '', shortVideoAccountList: [account(4)] },
  ])
  const onHandleSure = vi.fn()
  mountIn(SendPlatforms, { platforms, onHandleSure })
  const mark = (id: number) => page().findByRole('checkbox', { name: `account${id}` })
  const chosen = () => platforms.map(({ selectiD }) => selectiD)

  await tap('确认')
  expect(toastText()).toBe('请选择要绑定的账号')
  for (const [id, expected] of [
    [1, 1],
    [2, 2],
    [3, 2],
    [2, ''],
    [1, 1],
  ] as const) {
    await userEvent.click(await mark(id))
    expect(chosen()).toEqual([expected, ''])
  }
  await tap('youtube')
  await tap('account4')
  await tap('确认')
  expect(onHandleSure.mock.calls).toEqual([[platforms]])
  expect(chosen()).toEqual([1, 4])
})
