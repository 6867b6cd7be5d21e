import { useLoaded, type Loaded } from '@/common/js/loaded'
import { loadThirdAccountDetail } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { Query } from '@/platform/pages'
import type { ProductDetail } from '@/types/product'
import type { PublishGoodsInfo } from '@/types/videoPublish'

export interface Information {
  account: Loaded<PublishGoodsInfo>
  /** Without data where the product is not mounted for the account. */
  goods: Loaded<PublishGoodsInfo | null>
}

/** What is known of a release, or of the account and the product that were published just now. */
export function useInformation({ videoPublishId, shortVideoId, platform, id = '', pId }: Query): Information {
  if (!videoPublishId && !id) {
    const nothing = { data: {}, load: () => Promise.resolve() }
    return { account: nothing, goods: nothing }
  }
  if (videoPublishId) {
    const release = useLoaded<PublishGoodsInfo>({}, (options) =>
      SERVICE.POSTREQUEST(
        API.send.getPublishProductByVideoPublishId,
        { shortVideoPublishId: videoPublishId, shortVideoId, platform },
        options,
      ),
    )
    return { account: release, goods: release }
  }
  // The sign-in is what the member needs most: it waits for no product.
  return {
    account: useLoaded<PublishGoodsInfo>({}, (options) => loadThirdAccountDetail(id, options)),
    goods: useLoaded<PublishGoodsInfo | null>(null, async (options) => {
      const body = { productId: pId, shortAccountId: id }
      const reply = await SERVICE.POSTREQUEST<ProductDetail>(API.product.detail, body, options)
      const { publishProduct, topImageUrl } = reply?.data ?? {}
      return (
        reply && { ...reply, data: publishProduct && { ...publishProduct, topImageUrl: topImageUrl?.[0] } }
      )
    }),
  }
}
