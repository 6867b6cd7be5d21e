import { computed, ref } from 'vue'
import { LANMSG } from '@/app/store'
import { showToast } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { useAsk } from '@/platform/pages'
import type { ProductItem } from '@/types/product'

/** Answers whether the products are the member's own now. */
export async function addToOwn(productIds: number[]): Promise<boolean> {
  const reply = await SERVICE.POSTREQUEST(API.home.addSelect, { productIds })
  if (reply?.code !== 0) return false
  showToast(LANMSG.addOk)
  return true
}

/** Adds one product to the member's own, after a question. Answers whether it is there now. */
export function useAddProduct() {
  const ask = useAsk()
  return async ({ productId }: Pick<ProductItem, 'productId'>): Promise<boolean> => {
    const { goodsAddpopContent: content } = LANMSG.home
    const question = { picture: 'static/common/tips-img.png', content, confirmText: LANMSG.confirmAdd }
    return (await ask(question)) === true && addToOwn([productId])
  }
}

/** Adds products of a list to the member's own: one at once, or several that were ticked before. */
export function useAddProducts(list: { readonly rows: ProductItem[] }) {
  const addProduct = useAddProduct()
  /** Several products can be ticked. */
  const isMore = ref(false)
  /** The ids of the ticked products, in the order of their ticks. They outlive the mode and a new search. */
  const selectionList = ref<number[]>([])

  const isTaken = (id: number) => list.rows.some((row) => row.productId === id && row.selectFlag === 1)
  /** A ticked product may have been added on its own since. */
  const chosen = computed(() => selectionList.value.filter((id) => !isTaken(id)))

  function markAdded(productIds: number[]) {
    for (const row of list.rows) if (productIds.includes(row.productId)) row.selectFlag = 1
  }

  return {
    isMore,
    chosen,
    async add(product: ProductItem): Promise<void> {
      if (await addProduct(product)) markAdded([product.productId])
    },
    isTicked: ({ productId, selectFlag }: ProductItem) =>
      selectFlag === 1 || selectionList.value.includes(productId),
    toggle({ productId, selectFlag }: ProductItem): void {
      if (selectFlag === 1) return
      const others = selectionList.value.filter((id) => id !== productId)
      selectionList.value = others.length < selectionList.value.length ? others : [...others, productId]
    },
    async addChosen(): Promise<void> {
      const productIds = chosen.value
      if (!productIds.length) return void showToast(LANMSG.product.selectProductTips)
      if (!(await addToOwn(productIds))) return
      markAdded(productIds)
      isMore.value = false
      selectionList.value = []
    },
  }
}
