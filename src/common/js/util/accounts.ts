import { LANMSG } from '@/app/store'
import { API } from '@/config/api'
import { encoded, type Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { STORAGE } from '@/config/storage'
import { getStorageValue, removeStorageValue, setStorageValue } from '@/platform/storage'
import type { DictItem } from '@/types/dict'
import type { PostDraft } from '@/types/postDraft'
import type { ProductDetail, ProductItem } from '@/types/product'
import type { ShortVideoAccount, ThirdProfileDraft, UnsavedProfile } from '@/types/thirdAccount'
import { fieldsOf } from './conveniences'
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

/** Gives the whole reply, as `useLoaded` and its kin take it. */
export function loadThirdAccountDetail<T = ShortVideoAccount>(accountId: Segment, options?: CallOptions) {
  return SERVICE.GETREQUEST<T>(API.my.third.detail + encoded(accountId), {}, options)
}

/** A shop link belongs to the category of goods that it was made for. */
const SHOP_FIELDS = ['ownerUrl', 'categoryOneId', 'categoryTwoId', 'categoryThreeId'] as const

/** The fields of a profile that the member edits; what else the server tells of an account has no business in a draft. */
function profileOf(account: ShortVideoAccount): UnsavedProfile {
  return fieldsOf(account, 'id', 'platform', 'nickName', 'displayName', 'avatar', 'summary', ...SHOP_FIELDS)
}

const profileDraft = () => (getStorageValue(STORAGE.thirdProfile) || {}) as ThirdProfileDraft

/** Keeps the edits of an account's profile until they are saved or given up. */
export function keepThirdProfile(account: ShortVideoAccount): void {
  setStorageValue(STORAGE.thirdProfile, { ...profileDraft(), [account.platform]: profileOf(account) })
}

export const hasThirdProfile = () => Object.keys(profileDraft()).length > 0
export const dropThirdProfile = () => removeStorageValue(STORAGE.thirdProfile)

/** Lays the member's unsaved edits over their account, in place. An empty edit never blanks what the server has. */
export function mergeThirdProfile<Account extends ShortVideoAccount>(account: Account): Account {
  const draft = profileDraft()[account.platform]
  if (draft?.id !== account.id) return account
  for (const field of ['nickName', 'displayName', 'avatar', 'summary'] as const) {
    if (draft[field]) account[field] = draft[field]
  }
  if (draft.ownerUrl && draft.ownerUrl !== account.ownerUrl)
    Object.assign(account, fieldsOf(draft, ...SHOP_FIELDS))
  return account
}

/** Sends an edited profile to its platform. The server knows the shop link by two names. */
export function saveThirdProfile(account: ShortVideoAccount) {
  const body = { ...profileOf(account), ownerProductUrl: account.ownerUrl }
  return SERVICE.POSTREQUEST(API.my.third.modifyProfile, body)
}

/**
 * The password of an account as the sign-in inside a cloud phone takes it. That is the server's text as it stands;
 * every page goes through here, so that a server that hands out passwords in another form changes one place.
 */
export function convertPassword(password: string): string {
  return password
}
