import { LANMSG } from '@/app/store'
import { askMemberOf, changeMember } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { getToken, getUserId } from '@/config/session'
import { currentAsk, isIdle, isOnTop, type usePage } from '@/platform/pages'
import { device } from '@/platform/system'

/** No control phone is joined to this one any more. */
export const removeControl = async () =>
  SERVICE.POSTREQUEST(API.live.live.exitLive, { deviceId: (await device()).id })

/**
 * The phone goes on as the member of this session, whom its control phone has brought along. Answers whether it does: not when
 * the member's record can't be read, nor for who has left the page meanwhile. Whoever is signed in here is asked before another
 * member takes the place, who keeps it after the live: anybody can scan the code of this phone. After a no the control phone
 * is removed.
 */
export async function takeOver(
  token: string | undefined,
  page: ReturnType<typeof usePage>,
  options?: CallOptions,
): Promise<boolean> {
  if (!token || token === getToken()) return true
  const reply = await askMemberOf(token, { ...options, isChange: false })
  if (reply?.code !== 0 || !reply.data || !isIdle(page)) return false
  const isOther = getUserId() !== '' && String(reply.data.memberId) !== String(getUserId())
  if (isOther && !(await currentAsk()({ content: LANMSG.live.changeMemberTips }))) {
    if (isOnTop(page)) await removeControl()
    return false
  }
  changeMember({ ...reply.data, token })
  return true
}
