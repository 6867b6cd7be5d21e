/*
 * Answers the pages for membership, balance and gift packs, mostly with constants from the seed.
 * The member's own state comes in twice: as the current vip data, and as the renews flag that
 * ending the renewal clears.
 */
import type { Hono } from 'hono'
import type { VipPackage } from '../../src/types/vip'
import { ok, Refusal } from '../reply'
import { CHARGE_OPTIONS, CHARGE_RATE, GIFT_PACK, PACKAGES } from '../seed/shop'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

/** What the member can buy, apart from the orders themselves. */
export function shopRoutes(app: Hono, world: World): void {
  app.get('/digital/vip/config/info', (c) => ok(c, signedIn(c, world).vip))

  app.get('/digital/vip/config/list', (c) => {
    const member = signedIn(c, world)
    // Packages are built anew for each request because their names follow the member's language;
    // package 3 gets the uid vip-3.
    const packages = PACKAGES.map(({ id, name, isRecommend, feeConfig }): VipPackage => ({
      id,
      uid: `vip-${id}`,
      chargeMemberName: inLanguageOf(member, name),
      isRecommend,
      feeConfig,
    }))
    return ok(c, packages)
  })

  app.post('/digital/order/un/sign/1', (c) => {
    const member = signedIn(c, world)
    // Clearing the flag makes a second request end in this refusal.
    if (!member.renews) throw new Refusal('您没有开通自动续费', 'Your membership does not renew itself')
    member.renews = false
    return ok(c)
  })

  app.get('/digital/charge/config/balance', (c) => ok(c, CHARGE_OPTIONS))
  app.get('/digital/charge/config/balance/rate', (c) => ok(c, CHARGE_RATE))
  app.get('/digital/order/sale/pack/config', (c) => ok(c, GIFT_PACK))
}
