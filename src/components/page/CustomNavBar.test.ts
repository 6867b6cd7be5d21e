import { expect, it, vi } from 'vitest'
import { open } from '@/platform/pages'
import { openPage, page, routes, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import CustomNavBar from './CustomNavBar.vue'
import CustomPopupSearch from '@/components/dialogs/CustomPopupSearch.vue'

const tapArrow = () => page().getAllByLabelText('返回').at(-1)?.click()

it('closes the search popup, which searches for nothing then', async () => {
  const onCbSearch = vi.fn()
  mountIn(CustomPopupSearch, { title: '搜索视频', onCbSearch }).init()
  await page().findByText('搜索视频')
  page().getByLabelText('搜索').click()
  tapArrow()
  await waitFor(() => expect(page().queryByRole('dialog')).toBeNull())
  expect(onCbSearch.mock.calls).toEqual([['']])
})

it('leaves the page by its arrow, unless the page has another use for it', async () => {
  await openPage('pages/common/agreement/index')
  open('pages/common/policy/index')
  await waitFor(() => expect(routes()).toHaveLength(2))
  const backFun = vi.fn()
  mountIn(CustomNavBar, { backFun })
  tapArrow()
  expect(backFun).toHaveBeenCalledOnce()
  expect(routes()).toHaveLength(2)
  mountIn(CustomNavBar)
  tapArrow()
  expect(routes()).toEqual(['pages/common/agreement/index'])
})
