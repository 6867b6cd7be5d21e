import { expect, it } from 'vitest'
import { nextTick } from 'vue'
import { open } from '@/platform/pages'
import { openPage, page, routes } from '../../../tests/app'

it('leads back from a page that still loads, though it will draw its own bar', async () => {
  await openPage('pages/common/questons/index')
  open('pages/home/HighGoodsList/index')
  await nextTick()
  page().getByLabelText('返回').click()
  expect(routes()).toEqual(['pages/common/questons/index'])
})
