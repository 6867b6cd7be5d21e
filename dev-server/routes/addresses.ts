/*
 * Lists the signed-in member's delivery addresses and lets one be added or changed through the
 * same route: an id in the body means a change, no id a new address.
 */
import type { Hono } from 'hono'
import type { DeliveryAddress } from '../../src/types/area'
import { ok, Refusal } from '../reply'
import { signedIn, type World } from '../world'

/** Where members have their samples and prizes sent to. */
export function addressRoutes(app: Hono, world: World): void {
  app.post('/member/myInfo/addressList', (c) => ok(c, signedIn(c, world).addresses))

  app.post('/member/myInfo/createAddress', async (c) => {
    const { addresses } = signedIn(c, world)
    const address = await c.req.json<DeliveryAddress>()
    const { id, receiverName, receiverPhone, address: street } = address
    if (!receiverName || !receiverPhone || !street)
      throw new Refusal('请填写完整的收货信息', 'Please fill in the whole address')
    const stored = addresses.find((one) => one.id === id)
    if (id && !stored) throw new Refusal('地址不存在', 'There is no such address')
    // An edit merges the body into the stored object, so fields left out keep their values. For a
    // new address the fresh id comes after the spread and wins.
    if (stored) Object.assign(stored, address)
    else addresses.push({ ...address, id: world.newId() })
    return ok(c)
  })
}
