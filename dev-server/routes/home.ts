/*
 * Supplies platforms to choose from, banners and version details, and records the member's answer
 * to the gift pack. Selling platforms and banners depend on the language of a signed-in member,
 * whereas publishing platforms and the version are given without one.
 */
import type { Hono } from 'hono'
import type { AppVersionInfo } from '../../src/types/appVersion'
import type { DictItem } from '../../src/types/dict'
import type { HomeBanner } from '../../src/types/home'
import { ok } from '../reply'
import { SELLING_PLATFORMS } from '../seed/sales'
import { DAY, inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'

const PLATFORMS = ['Tiktok', 'Youtube', 'Instagram', 'Facebook', 'X', 'Threads', 'Snapchat', 'Tumblr']

export function homeRoutes(app: Hono, world: World): void {
  app.get('/member/index/platform/list', (c) => {
    // One route serves two lists, told apart by dictType. Selling platforms are answered here;
    // below, a type other than sys_publish_platform gets an empty list.
    if (c.req.query('dictType') === 'sys_ec_product_platform') {
      const member = signedIn(c, world)
      const rows = Object.entries(SELLING_PLATFORMS).map(([dictValue, name]): DictItem => ({
        dictLabel: inLanguageOf(member, name),
        dictValue,
      }))
      return ok(c, rows)
    }
    const publishing = c.req.query('dictType') === 'sys_publish_platform' ? PLATFORMS : []
    // The value is the name in lower case, so Tiktok is sent as tiktok.
    const rows: DictItem[] = publishing.map((name) => ({
      dictLabel: name,
      dictValue: name.toLowerCase(),
      remark: name,
    }))
    return ok(c, rows)
  })

  app.get('/app/banner/getBannerImgInfoVO', (c) => {
    // Yields the language itself as a word, which ends the picture's file name: summer-zh.webp or
    // summer-en.webp.
    const lang = inLanguageOf(signedIn(c, world), { zh: 'zh', en: 'en' })
    // The link is optional; the cosy banner has none, so its jumpLink is undefined.
    const banner = (name: string, jumpLink?: string): HomeBanner => ({
      imgUrl: `${world.base}/media/banners/${name}-${lang}.webp`,
      jumpLink,
    })
    return ok(c, [
      banner('summer', '/pages/home/HotCommodityList/index'),
      banner('commission', '/pages/home/HighGoodsList/index'),
      banner('warm-up', '/pages/home/AccountRehearse/index'),
      banner('cosy'),
    ])
  })

  /** Offers no update; /dev/fail can answer with a newer version. */
  app.get('/member/common/appVersion', (c) => {
    const info: AppVersionInfo = {
      latestVersion: '7.4.9',
      appStoreVersion: '7.4.9',
      webDownloadUrl: 'https://apps.example/quvimora.apk',
      iosMarketUrl: 'https://apps.example/quvimora',
    }
    return ok(c, info)
  })

  /** The gift pack's offer: 1 hides it for a week, 2 for good. */
  app.post('/digital/order/tips/:choice{[12]}', (c) => {
    const { detail } = signedIn(c, world)
    // The route's pattern lets only 1 or 2 through, and the value is kept as text, not as a
    // number.
    detail.viewTips = c.req.param('choice')
    // Written for both choices, seven days from now, so viewTips alone tells them apart.
    detail.nextViewTime = timeText(new Date(Date.now() + 7 * DAY))
    return ok(c)
  })
}
