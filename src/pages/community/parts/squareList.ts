import { usePagedList } from '@/common/js/pagedList'
import { SERVICE } from '@/config/service'
import type { SquarePage } from '@/types/community'

/** A list of the square: its pages come as records of their rows and the number of all rows. */
export function useSquareList<Row extends object>(
  path: string,
  idKey: keyof Row,
  question: () => object = () => ({}),
) {
  return usePagedList<Row>({
    idKey,
    ask: async (pageNum, pageSize, options) => {
      const body = { pageNum, pageSize, ...question() }
      const reply = await SERVICE.POSTREQUEST<SquarePage<Row>>(path, body, options)
      return reply && { ...reply, data: reply.data?.list, total: reply.data?.total }
    },
  })
}
