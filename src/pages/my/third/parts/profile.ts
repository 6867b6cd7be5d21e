import { computed, reactive, ref } from 'vue'
import { useLoaded } from '@/common/js/loaded'
import { keepThirdProfile, loadThirdAccountDetail, mergeThirdProfile } from '@/common/js/util'
import type { Segment } from '@/config/api/path'
import type { ShortVideoAccount, ThirdProfile } from '@/types/thirdAccount'

/**
 * An account whose profile the member edits: as the server has it, with the unsaved edits over it, and what another page
 * has `handed` over.
 */
export function useThirdProfile(id: Segment, handed = (): ThirdProfile => ({})) {
  const account = useLoaded<Partial<ShortVideoAccount>>({}, (options) => loadThirdAccountDetail(id, options))
  const data = ref<ShortVideoAccount>()

  async function load() {
    // What another page has just edited shows at once: a platform keeps for 30 days what it is sent meanwhile.
    if (data.value) show(data.value)
    await account.load()
    if (isWhole(account.data)) show(account.data)
  }

  const show = (account: ShortVideoAccount) =>
    (data.value = { ...mergeThirdProfile({ ...account }), ...handed() })

  /** Keeps the edits as well. */
  function change(fields: ThirdProfile) {
    if (data.value) keepThirdProfile(Object.assign(data.value, fields))
  }

  /** A server that has no such account may answer with nothing. */
  const failure = computed(
    () => account.failure ?? (account.data && !isWhole(account.data) ? 'refused' : undefined),
  )
  return reactive({ data, failure, load, change })
}

export type EditedProfile = ReturnType<typeof useThirdProfile>

const isWhole = (account?: Partial<ShortVideoAccount>): account is ShortVideoAccount =>
  account?.id !== undefined && account.platform !== undefined
