import { watch } from 'vue'
import { useDraft } from '@/common/js/draft'
import { queueOf } from '@/common/js/saveQueue'
import { fieldsOf, loadThirdAccountDetail } from '@/common/js/util'
import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { STORAGE } from '@/config/storage'
import { onEachShow, onUnload, usePage } from '@/platform/pages'
import { getStorageValue, removeStorageValue, setStorageValue } from '@/platform/storage'
import type { ReplyEnvelope } from '@/types/reply'
import type { ShortVideoAccount, ThirdProfile, ThirdProfileDraft } from '@/types/thirdAccount'

/** Of all that changes this account. */
export const accountQueue = (id: Segment) => queueOf('account', id)

/** Refuses an account that is not there, of which a server may answer with nothing. */
export async function loadAccount(
  id: Segment,
  options: CallOptions,
): Promise<ReplyEnvelope<ShortVideoAccount> | undefined> {
  const reply = await loadThirdAccountDetail(id, options)
  return reply?.code === 0 && !reply.data?.platform ? { code: 404 } : reply
}

// The pages for single fields of a profile hand over what is edited there. It waits in the store, by platform, until the
// profile is left.

const handedOver = () => (getStorageValue(STORAGE.thirdProfile) || {}) as ThirdProfileDraft

export function handOver({ id, platform }: ShortVideoAccount, edits: ThirdProfile): void {
  const all = handedOver()
  const earlier = all[platform]?.id === id ? all[platform] : { id, platform }
  setStorageValue(STORAGE.thirdProfile, { ...all, [platform]: { ...earlier, ...edits } })
}

export function editsOf({ id, platform }: ShortVideoAccount): ThirdProfile {
  const edits = handedOver()[platform]
  return edits?.id === id ? edits : {}
}

/** An account whose profile the member edits, here and on other pages, which may hand over `names` in a way of their own. */
export function useThirdProfile(id: Segment, names = (): ThirdProfile => ({})) {
  const { path } = usePage().config
  const draft = useDraft<ShortVideoAccount>([path, id], (options) => loadAccount(id, options), {
    queue: accountQueue(id),
  })

  const takeEdits = () => draft.data && Object.assign(draft.data, editsOf(draft.data), names())
  watch(() => draft.data, takeEdits)
  onEachShow(() => {
    // At once, not when the account has come anew: an old name that is sent meanwhile stays for 30 days.
    takeEdits()
    void draft.load()
  })
  onUnload(() => removeStorageValue(STORAGE.thirdProfile))

  return Object.assign(draft, {
    change(edits: ThirdProfile) {
      if (!draft.data) return
      handOver(draft.data, edits)
      takeEdits()
    },
  })
}

export type EditedProfile = ReturnType<typeof useThirdProfile>

/**
 * Sends an edited profile to its platform, that of an account that was just authorized with the rest of its record. Answers
 * whether the platform has it.
 */
export async function saveProfile(profile: EditedProfile, isNew: boolean): Promise<boolean> {
  const isEdited = profile.isChanged()
  const reply = await profile.saveWhole({}, (account) => {
    // Platforms take one change in 30 days. An earlier try may have brought them this one, whatever became of its answer.
    if (isEdited && !profile.isChanged()) return Promise.resolve({ code: 0 })
    const body = { ...(isNew && account), ...profileBody(account) }
    return SERVICE.POSTREQUEST(API.my.third.modifyProfile, body)
  })
  return reply?.code === 0
}

/** The server knows the shop link by two names. */
const profileBody = (account: ShortVideoAccount) => ({
  ...fieldsOf(
    account,
    'id',
    'platform',
    'nickName',
    'displayName',
    'avatar',
    'summary',
    'ownerUrl',
    'categoryOneId',
    'categoryTwoId',
    'categoryThreeId',
  ),
  ownerProductUrl: account.ownerUrl,
})
