import { reactive } from 'vue'
import { usePagedList } from '@/common/js/pagedList'
import { SERVICE } from '@/config/service'
import type { ProductItem } from '@/types/product'

const DESCENDING = 1
const BY_DEFAULT = 2

export type ProductColumn = 'sales' | 'commission'

interface ProductOrder {
  /** 1: this column sorts the list, the highest first. 2: it does not. */
  flags: Record<ProductColumn, typeof DESCENDING | typeof BY_DEFAULT>
  /** The column that was tapped last, unless that ended its sorting. */
  latest?: ProductColumn
}

interface ProductSearchOptions {
  /** Of the server's list. */
  path: string
  /** How that is told of the order. */
  sorting?: (order: ProductOrder) => object
  prepare?: (rows: ProductItem[]) => ProductItem[]
}

const byBoth = ({ flags }: ProductOrder) => ({ saleSort: flags.sales, profitSort: flags.commission })

/** The member's products, as searched and sorted. `ProductSearch` is its head. */
export function useProductSearch({ path, sorting = byBoth, prepare }: ProductSearchOptions) {
  const order = reactive<ProductOrder>({ flags: { sales: BY_DEFAULT, commission: BY_DEFAULT } })
  let searchKey = ''

  const list = usePagedList<ProductItem>({
    idKey: 'productId',
    prepare,
    ask: (pageNum, pageSize, options) => {
      const body = { pageNum, pageSize, ...sorting(order), ...(searchKey && { searchKey }) }
      return SERVICE.POSTREQUEST(path, body, options)
    },
  })

  return {
    list,
    order,
    isDescending: (column: ProductColumn) => order.flags[column] === DESCENDING,
    search(text: string): void {
      searchKey = text
      void list.restart()
    },
    sort(column: ProductColumn): void {
      const isOver = order.flags[column] === DESCENDING
      order.flags[column] = isOver ? BY_DEFAULT : DESCENDING
      order.latest = isOver ? undefined : column
      void list.restart()
    },
  }
}

export type ProductSearching = ReturnType<typeof useProductSearch>
