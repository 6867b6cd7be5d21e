import { dataUrl } from './files'
import { inShell } from './shell'

const appId = import.meta.env.VITE_WECHAT_APP_ID

/** WeChat serves the phone app alone, and only a deployment that it gave an id. */
export const hasWechat = inShell && Boolean(appId)

/** What the server got from WeChat for a payment, in WeChat's own names. */
export interface WechatOrder {
  partnerid: string
  prepayid: string
  noncestr: string
  timestamp: string | number
  package: string
  sign: string
}

/** Rejects with `missing` as the code on a phone without WeChat. */
async function ready(missing: number) {
  const plugin = await import('@capgo/capacitor-wechat')
  const universalLink = import.meta.env.VITE_WECHAT_UNIVERSAL_LINK
  if (appId && hasWechat) {
    await plugin.CapacitorWechat.initialize({ appId, universalLink })
    if ((await plugin.CapacitorWechat.isInstalled()).installed) return plugin
  }
  throw { code: missing }
}

/** Signs the member in at WeChat; the server asks there who the code belongs to. */
export async function wechatCode(): Promise<string> {
  const { CapacitorWechat } = await ready(-1002)
  return (await CapacitorWechat.auth({ scope: 'snsapi_userinfo' })).code
}

export async function payByWechat(order: WechatOrder): Promise<void> {
  const { CapacitorWechat } = await ready(-8)
  await CapacitorWechat.sendPaymentRequest({
    partnerId: order.partnerid,
    prepayId: order.prepayid,
    nonceStr: order.noncestr,
    timeStamp: String(order.timestamp),
    package: order.package,
    sign: order.sign,
  })
}

/** A chat that the member picks in WeChat, or what all friends see. */
export const WechatScene = { chat: 0, moments: 1 } as const

export interface SharedPage {
  title: string
  description: string
  link: string
}

/** Sends a link; rejects when WeChat is missing or the member gives up. */
export async function shareByWechat(
  scene: (typeof WechatScene)[keyof typeof WechatScene],
  page: SharedPage,
): Promise<void> {
  const { CapacitorWechat } = await ready(-8)
  const picture = await fetch('static/common/shareImg.png')
  await CapacitorWechat.share({ scene, type: 'link', ...page, thumbUrl: await dataUrl(await picture.blob()) })
}
