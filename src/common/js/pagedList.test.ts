import { describe, expect, it } from 'vitest'
import type { ReplyEnvelope } from '@/types/reply'
import { inPages, usePagedList } from './pagedList'

interface Row {
  id: number
}
type Reply = ReplyEnvelope<Row[]> | undefined

/** A list of ten rows a page, whose server answers when told to. */
function setUp() {
  /** The page and, where it is not the usual ten rows long, its size. */
  const asked: (number | string)[] = []
  const answers: ((reply: Reply) => void)[] = []
  const list = usePagedList<Row>({
    idKey: 'id',
    ask: (pageNum, pageSize) => {
      asked.push(pageSize === 10 ? pageNum : `${pageNum} of ${pageSize}`)
      return new Promise((resolve) => answers.push(resolve))
    },
  })
  /** Answers the oldest open request, with the rows `from` to `from + 9` unless told otherwise. */
  async function answer(from: number, reply: Partial<ReplyEnvelope<Row[]>> | 'silence' = {}, length = 10) {
    const data = Array.from({ length }, (_, i) => ({ id: from + i }))
    answers.shift()?.(reply === 'silence' ? undefined : { code: 0, data, total: 30, ...reply })
    await new Promise((resolve) => setTimeout(resolve))
  }
  const ids = () => list.rows.map(({ id }) => id)
  return { list, asked, answer, ids }
}

const from = (first: number, last: number) => Array.from({ length: last - first + 1 }, (_, i) => first + i)

describe('a paged list', () => {
  it.each([
    [25, [1, 2, 3]],
    [20, [1, 2]],
    [10, [1]],
    [0, [1]],
  ])('asks for the pages of %i rows one at a time, and then no more', async (total, pages) => {
    const { list, asked, answer } = setUp()
    void list.restart()
    for (let page = 0; page < 4; page += 1) {
      void list.next()
      void list.next()
      await answer(page * 10, { total })
    }
    expect(asked).toEqual(pages)
    expect(list.status).toBe('noMore')
  })

  it.each([['silence'], [{ code: 500, data: undefined }]] as const)(
    'asks for the same page again after %j',
    async (failure) => {
      const { list, asked, answer, ids } = setUp()
      void list.restart()
      await answer(0, failure)
      expect(list.status).toBe('failed')
      void list.next()
      await answer(0)
      void list.next()
      await answer(0, failure)
      void list.next()
      await answer(10)
      expect(asked).toEqual([1, 1, 2, 2])
      expect(ids()).toEqual(from(0, 19))
    },
  )

  it('drops what was asked before a restart', async () => {
    const { list, answer, ids } = setUp()
    void list.restart()
    await answer(0)
    void list.next()
    void list.restart()
    expect(ids()).toEqual([])
    await answer(10)
    expect(ids()).toEqual([])
    expect(list.status).toBe('loading')
    await answer(50)
    expect(ids()).toEqual(from(50, 59))
  })

  it('refreshes as many rows as there are with one request, while they stay', async () => {
    const { list, asked, answer, ids } = setUp()
    void list.refresh()
    await answer(0)
    void list.next()
    await answer(10)
    void list.refresh()
    void list.next()
    expect(ids()).toEqual(from(0, 19))
    await answer(100, {}, 20)
    expect(ids()).toEqual(from(100, 119))
    void list.next()
    expect(asked).toEqual([1, 2, '1 of 20', 3])
  })

  it('goes on behind the rows of a server that gives fewer than a refresh asks for', async () => {
    const { list, asked, answer, ids } = setUp()
    void list.restart()
    await answer(0)
    void list.next()
    await answer(10)
    void list.refresh()
    await answer(0, {}, 15)
    expect(ids()).toEqual(from(0, 14))
    void list.next()
    await answer(10)
    expect(ids()).toEqual(from(0, 19))
    expect(asked).toEqual([1, 2, '1 of 20', 2])
  })

  it('skips no row when one is taken out, also while the next page is under way', async () => {
    const { list, asked, answer, ids } = setUp()
    void list.restart()
    await answer(0)
    void list.next()
    list.remove(list.rows[3]!)
    await answer(10)
    expect(ids()).toEqual([0, 1, 2, 4, 5, 6, 7, 8, 9])
    void list.next()
    const left = [0, 1, 2, 4, 5, 6, 7, 8, 9, 10]
    await answer(0, { total: 29, data: left.map((id) => ({ id })) })
    expect(ids()).toEqual(left)
    expect(asked).toEqual([1, 2, 1])
  })

  it('goes on as before when a refresh fails, also one that interrupted the next page', async () => {
    const { list, asked, answer, ids } = setUp()
    void list.restart()
    await answer(0)
    void list.next()
    void list.refresh()
    await answer(10)
    await answer(0, 'silence')
    expect(ids()).toEqual(from(0, 9))
    void list.next()
    await answer(10)
    expect(asked).toEqual([1, 2, 1, 2])
    expect(ids()).toEqual(from(0, 19))
  })

  it('shows a row once that new rows have pushed to the next page', async () => {
    const { list, answer, ids } = setUp()
    void list.restart()
    await answer(0)
    void list.next()
    await answer(7)
    expect(ids()).toEqual(from(0, 16))
  })

  it('goes on with the rows that a server gives at once, also after a refresh that failed', async () => {
    const replies: Reply[] = [{ code: 0, data: from(1, 25).map((id) => ({ id })) }]
    const list = usePagedList<Row>({ idKey: 'id', ask: inPages(() => Promise.resolve(replies.at(-1))) })
    await list.next()
    replies.push(undefined)
    await list.refresh()
    replies.pop()
    await list.next()
    expect(list.rows.map(({ id }) => id)).toEqual(from(1, 20))
  })
})
