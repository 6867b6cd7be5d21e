import { loadThirdAccountDetail } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { Query } from '@/platform/pages'
import type { ProductDetail } from '@/types/product'
import type { ReplyEnvelope } from '@/types/reply'
import type { PublishGoodsInfo } from '@/types/videoPublish'

export interface Information {
  account: PublishGoodsInfo
  /** Missing where the product is not mounted for the account. */
  goods?: PublishGoodsInfo
}

/** What is known of a release, or of the account and the product that were published just now. */
export function loadInformation(
  query: Query,
  options: CallOptions,
): Promise<ReplyEnvelope<Information> | undefined> {
  const { videoPublishId, id = '', pId } = query
  return videoPublishId ? ofRelease(query, options) : ofAccount(id, pId, options)
}

async function ofRelease({ videoPublishId, shortVideoId, platform }: Query, options: CallOptions) {
  const reply = await SERVICE.POSTREQUEST<PublishGoodsInfo>(
    API.send.getPublishProductByVideoPublishId,
    { shortVideoPublishId: videoPublishId, shortVideoId, platform },
    options,
  )
  return reply && { ...reply, data: { account: reply.data ?? {}, goods: reply.data ?? {} } }
}

async function ofAccount(id: string, productId: string | undefined, options: CallOptions) {
  const [account, product] = await Promise.all([
    loadThirdAccountDetail<PublishGoodsInfo>(id, options),
    SERVICE.POSTREQUEST<ProductDetail>(API.product.detail, { productId, shortAccountId: id }, options),
  ])
  if (account?.code !== 0) return account && { ...account, data: undefined }
  if (!product) return
  const { publishProduct, topImageUrl } = product.data ?? {}
  return {
    ...product,
    data: {
      account: account.data ?? {},
      goods: publishProduct && { ...publishProduct, topImageUrl: topImageUrl?.[0] },
    },
  }
}
