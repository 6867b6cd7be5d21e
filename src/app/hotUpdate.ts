import { API } from '@/config/api'
import { HOST } from '@/config/host'
import { isSaving } from '@/config/service/changes'
import { fetchBundle } from '@/platform/bundle'
import { request } from '@/platform/http'
import { confirm, loading } from '@/platform/notice'
import { topLayer } from '@/platform/pages/hooks'
import { alivePages, stack } from '@/platform/pages/stack'
import { appInfo } from '@/platform/runtime'
import { sleep } from '@/platform/sleep'
import { system } from '@/platform/system'

interface HotUpdateInfo {
  /** A newer package is offered. */
  update?: boolean
  wgtUrl?: string
  /** 0: ask; 1: ask without a cancel button; otherwise install without a question. */
  isForce?: number
  newVersion?: string
  content?: string
}

/** In ms. A timer never strikes between two steps that follow each other at once, such as reading a film and storing it. */
const LOOKS_EVERY = 1000

/**
 * Fetches and installs a newer package of the app's pages, once the restart disturbs nobody. Whatever fails ends it silently
 * until the next start.
 */
export async function checkHotUpdate(): Promise<void> {
  try {
    const query = { ...appInfo(), type: system().osTitle, env: HOST.env }
    const { data } = await request({ url: HOST.hotApiUrl + API.common.hotUpdate, query })
    const { data: offer } = data as { data?: HotUpdateInfo }
    if (!offer?.update || !offer.wgtUrl) return
    const bundle = await fetchBundle(offer.wgtUrl, offer.newVersion ?? '')
    do await sleep(LOOKS_EVERY)
    while (!isAtRest())
    await ((await isAccepted(offer)) ? bundle.install() : bundle.discard())
  } catch (error) {
    console.debug('hotUpdate: ended', error)
  }
}

/** Whether a restart takes nothing from the member: only a tab is open, and nothing is being picked, stored or saved. */
function isAtRest(): boolean {
  const top = stack.value.at(-1)
  if (!top?.shown || topLayer() || isSaving.value) return false
  // Whoever cannot sign in with this version gets no further than there.
  const isSigningIn = top.config.path === 'pages/common/login/index'
  if (isSigningIn ? isTyping() : !top.config.meta.isTabBar) return false
  // It stands there as long as the phone's camera or picker is open.
  if (document.querySelector('input[type=file]')) return false
  return !alivePages().some((page) => loading.over(page) || page.hooks.close.size)
}

const isTyping = () => [...document.querySelectorAll('input')].some(({ value }) => value)

async function isAccepted({ isForce, newVersion = '', content = '' }: HotUpdateInfo): Promise<boolean> {
  if (isForce !== 0 && isForce !== 1) return true
  const text = `新版本已经准备好，是否进行安装？\n 更新内容(V${newVersion})：\n ${content}`
  return confirm({ title: '更新提示', text, cancel: isForce === 0 })
}
