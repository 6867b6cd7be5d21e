/*
 * Lists the sellers, records contracts with them and keeps the member's choice of sellers.
 * Contracts are a set of seller ids on the member, from which the list works out its signed marks.
 * The choice is a separate value, stored and given back as it came.
 */
import type { Hono } from 'hono'
import type { DealerItem } from '../../src/types/product'
import { ok, Refusal } from '../reply'
import { CONTRACT, dealers } from '../seed/dealers'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

/** The sellers in the selection hall: contracts with them, and which of them the member wants to see there. */
export function dealerRoutes(app: Hono, world: World): void {
  /** Whether the member can choose sellers at all. */
  app.get('/member/product/get/sign/auth', (c) => {
    signedIn(c, world)
    return ok(c, true)
  })

  app.get('/member/product/signed/dealer/list', (c) => {
    const member = signedIn(c, world)
    const rows = dealers.map(({ id, name, hasContract }): DealerItem => ({
      dealerId: id,
      nickName: inLanguageOf(member, name),
      isIntegerDealer: hasContract,
      signed: member.contracts.has(id),
    }))
    return ok(c, rows)
  })

  app.post('/member/product/sign/dealer/doc', (c) => ok(c, inLanguageOf(signedIn(c, world), CONTRACT)))

  app.post('/member/product/sign/dealer/:id', (c) => {
    const { contracts } = signedIn(c, world)
    const dealer = dealers.find(({ id }) => id === Number(c.req.param('id')))
    // An unknown id ends here too, because the optional access gives undefined for it.
    if (!dealer?.hasContract) throw new Refusal('该销售方不支持签约', 'This seller signs no contracts')
    contracts.add(dealer.id)
    return ok(c)
  })

  app.get('/member/product/select/dealer', (c) => {
    // Stored as the query's text. A request without dealerId stores undefined and so clears the
    // choice.
    signedIn(c, world).chosenDealers = c.req.query('dealerId')
    return ok(c)
  })

  app.post('/member/product/select/dealer/history', (c) => ok(c, signedIn(c, world).chosenDealers))
}
