import { computed, reactive, shallowRef } from 'vue'
import type { Route } from '@/app/pages'
import { useUnsavedChanges } from '@/common/js/unsaved'
import { STORAGE } from '@/config/storage'
import { onShow, useNavigation, usePage } from '@/platform/pages'
import { getStorageValue, removeStorageValue, setStorageValue } from '@/platform/storage'
import type { PostDraft } from '@/types/postDraft'
import { PublishType } from '@/types/publication'

type Product = NonNullable<PostDraft['selectProduct']>

export interface SavedGoods {
  publishType?: PublishType
  productId?: number
}

/** What the member has chosen and not saved. */
interface Choice {
  publishType?: PublishType
  product?: Product
}

export type TaskGoods = ReturnType<typeof useTaskGoods>

/**
 * What the videos of the matrix task that the page's `cutId` names are for: a product, or visitors alone. The server has
 * no more of the product than its id, so whoever opens the page anew picks it again, on the page `picker`.
 */
export function useTaskGoods(saved: () => SavedGoods | undefined, picker: Route) {
  const { config, query, isRestored } = usePage()
  const { open } = useNavigation()
  const { earlier } = useUnsavedChanges<Choice>(['goods', config.path, query.cutId], () => ({ ...choice }))
  const choice: Choice = reactive(earlier ?? {})
  const savedProduct = shallowRef<Product>()

  const savedType = computed(() => (Number(saved()?.publishType) || undefined) as PublishType | undefined)
  const publishType = computed(() => choice.publishType ?? savedType.value)
  const product = computed(() => {
    if (publishType.value !== PublishType.selling) return
    const isKnown = savedProduct.value?.productId === saved()?.productId
    return choice.product ?? (isKnown ? savedProduct.value : undefined)
  })

  // A member who has left the picker for another tab has left the page beneath it too.
  if (!isRestored) removeStorageValue(STORAGE.post)
  onShow(() => {
    const draft = getStorageValue(STORAGE.post) as PostDraft | ''
    removeStorageValue(STORAGE.post)
    // Also for an older copy of the page, to which a product leads back that was added on its own page.
    if (draft && draft.cutId === query.cutId && draft.selectProduct)
      Object.assign(choice, { publishType: PublishType.selling, product: draft.selectProduct })
  })

  function dropProduct() {
    choice.product = savedProduct.value = undefined
  }

  return reactive({
    publishType,
    product,
    /** That of the server where none is chosen here: to be asked for once the task is up to date. */
    productId: computed(() =>
      publishType.value === PublishType.selling ? (product.value ?? saved())?.productId : undefined,
    ),
    isComplete: computed(() => publishType.value === PublishType.traffic || product.value !== undefined),
    isChanged: computed(() => publishType.value !== savedType.value || choice.product !== undefined),
    choose(type: PublishType) {
      choice.publishType = type
      if (type === PublishType.traffic) dropProduct()
    },
    dropProduct,
    pickProduct() {
      setStorageValue(STORAGE.post, { cutId: query.cutId } satisfies PostDraft)
      open(picker, { type: 'matrix' })
    },
    /** The server has taken what is chosen. */
    keep() {
      savedProduct.value = product.value
      choice.publishType = choice.product = undefined
    },
  })
}
