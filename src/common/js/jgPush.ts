import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { getToken } from '@/config/session'
import { leadToTab, open } from '@/platform/pages'
import { push } from '@/platform/push'

/** Where an opened notification leads; messages of the message list name their page in the same way. */
interface JumpTarget {
  jumpType: number
  /** For orders a record with their numbers, for an activity its id. */
  jumpJson?: unknown
}

/** Opens the page of a jump kind; an unknown kind opens nothing. */
export function openJumpTarget({ jumpType, jumpJson }: JumpTarget): void {
  switch (jumpType) {
    case 1:
    case 2:
    case 3:
      return open('pages/order/index', { oNList: orderNumbers(jumpJson) })
    case 4:
      return void leadToTab('pages/send/index')
    case 5:
      return open('pages/send/list/index')
    case 6:
      return open('pages/product/index')
    case 11:
      return open('pages/product/index', { isMy: false, sp: 'msg' })
    case 7:
    case 9:
    case 10:
    case 13:
      return open('pages/my/wallet/index')
    case 8:
    case 12:
      return open('pages/community/detail/index', { id: String(jumpJson ?? '') })
  }
}

function orderNumbers(jumpJson: unknown): string {
  const { orderNoList } = (jumpJson ?? {}) as { orderNoList?: string | string[] }
  return String(orderNoList ?? '')
}

function toPushPage(extras: JumpTarget): void {
  if (getToken()) openJumpTarget(extras)
}

export function initLocalPushListener(): void {
  push.onLocal(({ notificationEventType, messageID, extras }) => {
    if (notificationEventType !== 'notificationOpened') return
    push.removeLocal(messageID)
    toPushPage(extras)
  })
}

export function initPushListener(): void {
  push.onRemote(({ notificationEventType, extras }) => {
    console.debug('通知事件回调', notificationEventType)
    if (notificationEventType === 'notificationOpened') toPushPage(extras)
  })
}

/** Lets the server address this phone, once the push service has named it. */
export async function setPushDevice(): Promise<void> {
  const { registerID } = await push.registration()
  if (!getToken()) return
  await SERVICE.GETREQUEST(API.common.jgSetDevice, { registrationId: registerID }, { showLoading: false })
}
