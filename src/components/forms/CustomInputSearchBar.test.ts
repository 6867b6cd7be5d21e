import { expect, it, vi } from 'vitest'
import { reactive } from 'vue'
import { fill, page, waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import CustomInputSearchBar from './CustomInputSearchBar.vue'

it('searches by its button alone, for the text as it stands in the box', async () => {
  const onCbSearch = vi.fn()
  const props = reactive({ placeholder: '商品名称', kw: '', onCbSearch })
  mountIn(CustomInputSearchBar, props)
  const search = () => page().getByRole('button').click()
  search()
  await fill('商品名称', ' 耳机 {Enter}')
  search()
  props.kw = '手表'
  await waitFor(() => expect(page().getByDisplayValue('手表')).toBeTruthy())
  search()
  expect(onCbSearch.mock.calls).toEqual([[''], [' 耳机 '], ['手表']])
})
