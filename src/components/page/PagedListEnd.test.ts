import { getByText } from '@testing-library/dom'
import { expect, it } from 'vitest'
import { usePagedList } from '@/common/js/pagedList'
import { waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import { setEndInView } from '@tests/intersection'
import PagedListEnd from './PagedListEnd.vue'

it('loads on while the end stays in view, and after a failure when the member comes back to it or taps', async () => {
  const asked: number[] = []
  let isFailing = false
  const list = usePagedList({
    ask: (pageNum) => {
      asked.push(pageNum)
      return Promise.resolve(isFailing ? undefined : { code: 0, data: [{ pageNum }], total: 55 })
    },
  })
  mountIn(PagedListEnd, { list })
  setEndInView(true)
  await waitFor(() => expect(asked).toEqual([1, 2, 3, 4, 5, 6]))
  getByText(document.body, '没有更多了')

  isFailing = true
  await list.restart()
  await waitFor(() => getByText(document.body, '重试'))
  expect(asked.splice(0)).toEqual([1, 2, 3, 4, 5, 6, 1])
  setEndInView(false)
  setEndInView(true)
  await waitFor(() => expect(list.status).toBe('failed'))
  expect(asked.splice(0)).toEqual([1])

  isFailing = false
  getByText(document.body, '重试').click()
  await waitFor(() => expect(list.status).toBe('noMore'))
  expect(asked).toEqual([1, 2, 3, 4, 5, 6])
})
