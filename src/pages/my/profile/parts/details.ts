import { useLoaded, type Loaded } from '@/common/js/loaded'
import { askMemberDetail } from '@/common/js/util'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import type { MemberDetail } from '@/types/member'
import type { ReplyEnvelope } from '@/types/reply'

type Binding = 'phonenumber' | 'email' | 'wechatAuth' | 'appleidAuth' | 'googleAuth'

export interface Details extends Loaded<MemberDetail> {
  /**
   * As the server has them at this moment, for a tap on a binding: it decides which proofs a change needs. Nothing where the
   * server does not tell, or has another binding than the one that was tapped: the page shows that one now.
   */
  stillWith: (binding: Binding) => Promise<MemberDetail | undefined>
  /** Shows what the server has told of them when it saved it. */
  take: (news: Partial<MemberDetail>) => void
}

function idOf(binding: MemberDetail[Binding]): string | number | undefined {
  return (typeof binding === 'object' ? binding?.id : binding) || undefined
}

export async function loadDetails(options: CallOptions): Promise<ReplyEnvelope<MemberDetail> | undefined> {
  const reply = await askMemberDetail(options)
  // Without a record everything would look unbound.
  return reply?.code === 0 && !reply.data ? undefined : reply
}

/** The member's own details, for the pages that change them. */
export function useDetails(): Details {
  const loaded = useLoaded<MemberDetail>({}, loadDetails)
  return Object.assign(loaded, {
    async stillWith(binding: Binding) {
      const before = loaded.data
      await loading.during(loaded.load())
      const now = loaded.data
      return now !== before && idOf(now?.[binding]) === idOf(before?.[binding]) ? now : undefined
    },
    take(news: Partial<MemberDetail>) {
      Object.assign(loaded, { data: { ...loaded.data, ...news } })
    },
  })
}
