import { askMemberOf, changeMember } from '@/common/js/util'
import type { CallOptions } from '@/config/service/reply'
import { getToken } from '@/config/session'
import { isOnTop, type usePage } from '@/platform/pages'

/**
 * The phone goes on as the member of this session, whom its control phone has brought along. Answers whether it does: not when
 * the member's record can't be read, nor for who has left the page meanwhile.
 */
export async function takeOver(
  token: string | undefined,
  page: ReturnType<typeof usePage>,
  options?: CallOptions,
): Promise<boolean> {
  if (!token || token === getToken()) return true
  const reply = await askMemberOf(token, { ...options, isChange: false })
  if (reply?.code !== 0 || !reply.data || !isOnTop(page)) return false
  changeMember({ ...reply.data, token })
  return true
}
