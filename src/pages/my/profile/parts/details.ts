import { useLoaded, type Loaded } from '@/common/js/loaded'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { loading } from '@/platform/notice'
import type { MemberDetail } from '@/types/member'

export interface Details extends Loaded<MemberDetail> {
  /**
   * As the server has them at this moment; nothing when it does not tell. What is bound decides which proofs a change
   * needs, and another phone can have bound it since it was drawn.
   */
  latest: () => Promise<MemberDetail | undefined>
}

/** The member's own details, for the pages that change them. */
export function useDetails(): Details {
  const loaded = useLoaded<MemberDetail>({}, async (options) => {
    const reply = await SERVICE.GETREQUEST<MemberDetail>(API.my.detail, {}, options)
    // An empty record would make everything look unbound.
    const isEmpty = reply?.code === 0 && !Object.keys(reply.data ?? {}).length
    return isEmpty ? undefined : reply
  })
  return Object.assign(loaded, {
    async latest() {
      const before = loaded.data
      await loading.during(loaded.load())
      return loaded.data === before ? undefined : loaded.data
    },
  })
}
