import { LANMSG } from '@/app/store'
import { oneAtATime } from '@/common/js/oneAtATime'
import type { LEARNING_MATRIX, MIX_CUT } from '@/common/js/records'
import { queueOf } from '@/common/js/saveQueue'
import { useMatrixAccounts } from '@/components/accounts/matrixAccounts'
import { SERVICE } from '@/config/service'
import { onShow, useAsk, useNavigation, usePage } from '@/platform/pages'
import type { PlatformAccountGroup } from '@/types/matrix'

/** The accounts for a matrix task, loaded with each showing of its page. Members who have none are led to add them. */
export function useTaskAccounts({ name }: typeof MIX_CUT | typeof LEARNING_MATRIX, path: string) {
  const { open } = useNavigation()
  const ask = useAsk()
  const accounts = useMatrixAccounts(
    (options) => SERVICE.GETREQUEST<PlatformAccountGroup[]>(path, {}, options),
    queueOf(name, usePage().query.cutId),
  )

  const offerToAdd = oneAtATime(async () => {
    const hasNone = accounts.groups.every(({ shortVideoAccountList }) => !shortVideoAccountList?.length)
    if (!accounts.isLoaded || accounts.failure || !hasNone) return
    const { notContentGoAdd: content, thirdToAdd: confirmText } = LANMSG.my
    if (await ask({ picture: 'static/common/tips-img.png', content, confirmText }))
      open('pages/my/third/index')
  })
  onShow(() => void accounts.load().then(offerToAdd))
  return accounts
}

export type TaskAccounts = ReturnType<typeof useTaskAccounts>
