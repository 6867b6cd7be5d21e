import { reactive, ref } from 'vue'
import { inPages, usePagedList, type PagedListOptions } from '@/common/js/pagedList'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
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
  /** It gives all products at once. */
  isWhole?: boolean
  /** How that is told of the order. */
  sorting?: (order: ProductOrder) => object
  /** What else that is told; the list waits for it. */
  fields?: (pageNum: number) => object | Promise<object>
  /** Names a row, where a product can stand in several. */
  idKey?: PagedListOptions<ProductItem>['idKey']
  prepare?: (rows: ProductItem[]) => ProductItem[]
}

const byBoth = ({ flags }: ProductOrder) => ({ saleSort: flags.sales, profitSort: flags.commission })

/** The member's products, as searched and sorted. `ProductSearch` is its head. */
export function useProductSearch({
  path,
  isWhole,
  sorting = byBoth,
  fields = () => ({}),
  idKey = 'productId',
  prepare,
}: ProductSearchOptions) {
  const order = reactive<ProductOrder>({ flags: { sales: BY_DEFAULT, commission: BY_DEFAULT } })
  const searchKey = ref('')

  async function ask(page: { pageNum?: number; pageSize?: number }, options: CallOptions) {
    const more = await fields(page.pageNum ?? 1)
    const words = searchKey.value && { searchKey: searchKey.value }
    const body = { ...page, ...sorting(order), ...words, ...more }
    return SERVICE.POSTREQUEST<ProductItem[]>(path, body, options)
  }

  const list = usePagedList<ProductItem>({
    idKey,
    prepare,
    ask: isWhole
      ? inPages((options) => ask({}, options))
      : (pageNum, pageSize, options) => ask({ pageNum, pageSize }, options),
  })

  /** Its next load gives the server's own order. */
  function unsort(): void {
    order.flags = { sales: BY_DEFAULT, commission: BY_DEFAULT }
    order.latest = undefined
  }

  return {
    list,
    order,
    /** What the list was searched for last. */
    get searchKey() {
      return searchKey.value
    },
    unsort,
    isDescending: (column: ProductColumn) => order.flags[column] === DESCENDING,
    search(text: string): void {
      searchKey.value = text
      void list.restart()
    },
    /** Shows all products again, in their own order. */
    reset(): void {
      searchKey.value = ''
      unsort()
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
