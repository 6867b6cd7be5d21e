import { API } from '@/config/api'
import { HOST } from '@/config/host'
import { fetchBundle } from '@/platform/bundle'
import { request } from '@/platform/http'
import { confirm } from '@/platform/notice'
import { appInfo } from '@/platform/runtime'
import { system } from '@/platform/system'

interface HotUpdateInfo {
  /** A newer package is offered. */
  update?: boolean
  wgtUrl?: string
  /** 0: ask; 1: ask without a cancel button; otherwise install at once. */
  isForce?: number
  newVersion?: string
  content?: string
}

/** Fetches and installs a newer package of the app's pages. Whatever fails ends it silently until the next start. */
export async function checkHotUpdate(): Promise<void> {
  try {
    const query = { ...appInfo(), type: system().osTitle, env: HOST.env }
    const { data } = await request({ url: HOST.hotApiUrl + API.common.hotUpdate, query })
    const { data: offer } = data as { data?: HotUpdateInfo }
    if (!offer?.update || !offer.wgtUrl) return
    const bundle = await fetchBundle(offer.wgtUrl, offer.newVersion ?? '')
    await ((await isAccepted(offer)) ? bundle.install() : bundle.discard())
  } catch (error) {
    console.debug('hotUpdate: ended', error)
  }
}

async function isAccepted({ isForce, newVersion = '', content = '' }: HotUpdateInfo): Promise<boolean> {
  if (isForce !== 0 && isForce !== 1) return true
  const text = `新版本已经准备好，是否进行安装？\n 更新内容(V${newVersion})：\n ${content}`
  return confirm({ title: '更新提示', text, cancel: isForce === 0 })
}
