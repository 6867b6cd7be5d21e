import { LANMSG } from '@/app/store'
import { API } from '@/config/api'
import { encoded, type Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { STORAGE } from '@/config/storage'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import type { DictItem } from '@/types/dict'
import type { PostDraft } from '@/types/postDraft'
import type { ProductDetail, ProductItem } from '@/types/product'
import type { ShortVideoAccount } from '@/types/thirdAccount'
import { dataOf, list } from './replies'
import { showToast } from './toast'

/** The platforms that videos are published on, or another dictionary of the server. */
export function loadPlatformList(
  dictType: 'sys_publish_platform' | 'sys_ec_product_platform' = 'sys_publish_platform',
) {
  const path = API.send.platformList
  return dataOf(SERVICE.GETREQUEST<DictItem[]>(path, { dictType }, { showLoading: false }), list)
}

/** Puts a picked product into the publish draft, where the page that opened the picker finds it. */
export function setPostProduct(product?: ProductItem | ProductDetail): boolean {
  if (!product) return showToast(LANMSG.addFail)
  const draft = (getStorageValue(STORAGE.post) || {}) as PostDraft
  setStorageValue(STORAGE.post, { ...draft, productId: product.productId, selectProduct: product })
  return true
}

/** Gives the whole reply, as `useLoaded` and its kin take it. A server need not name the account that was asked for. */
export async function loadThirdAccountDetail<T = ShortVideoAccount>(
  accountId: Segment,
  options?: CallOptions,
) {
  const reply = await SERVICE.GETREQUEST<T>(API.my.third.detail + encoded(accountId), {}, options)
  return reply?.data ? { ...reply, data: { ...reply.data, id: Number(accountId) } } : reply
}

/**
 * The password of an account as the sign-in inside a cloud phone takes it. That is the server's text as it stands;
 * every page goes through here, so that a server that hands out passwords in another form changes one place.
 */
export function convertPassword(password: string): string {
  return password
}
