import { expect, it, vi } from 'vitest'
import { page, tap, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import CustomPlatformListPop from './CustomPlatformListPop.vue'

const list = [
  { dictValue: '1', dictLabel: 'TikTok' },
  { dictValue: '2', dictLabel: 'YouTube' },
]
const isHidden = () => waitFor(() => expect(page().queryByRole('dialog')).toBeNull())

it('picks platforms: the arrow keeps the ticks, the buttons clear them', async () => {
  const entries = [{ platform: '2' }, { platform: '9' }, { platform: '1' }]
  const events = { onConfirm: vi.fn(), onClose: vi.fn() }
  const popup = mountIn(CustomPlatformListPop, { list, isSelectable: true, showFooter: true, ...events })
  popup.init(entries)
  await tap('TikTok')
  await tap('9')
  popup.close()
  await isHidden()
  popup.init(entries)
  await tap('确定')
  expect(events.onConfirm).toHaveBeenCalledWith(['9', '1'])
  await isHidden()
  popup.init(entries)
  await tap('确定')
  expect(events.onConfirm).toHaveBeenLastCalledWith([])
  expect(events.onClose.mock.calls.flat()).toEqual([true, false, true, false, true, false])
})

it('only shows them otherwise', async () => {
  const entries = [{ platform: '1' }]
  const popup = mountIn(CustomPlatformListPop, { list })
  popup.init(entries)
  await tap('TikTok')
  expect(entries).toEqual([{ platform: '1' }])
  popup.init()
  await page().findByText('没有数据哦～')
})
