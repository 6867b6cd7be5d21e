/*
 * Turns a request for samples into a DevSale in the member's list and an order to pay. The
 * address, the product and each SKU are checked before the sale is stored, so a refusal leaves the
 * member's samples as they were. The reply carries the number of the order that placeOrder
 * returns, not the QS number of the sale.
 */
import type { Hono } from 'hono'
import { OrderType } from '../../src/types/order'
import { OWN_ORDERS } from '../../src/types/sale'
import { ok, Refusal } from '../reply'
import { areas } from '../seed/areas'
import { products } from '../seed/products'
import type { DevSale } from '../seed/sales'
import { signedIn, type World } from '../world'
import { placeOrder } from '../orders'
import { samplesOf } from './productDetails'
import { notOffered } from './products'

interface SampleRequest {
  addressId: number
  productId: number
  skuList: { skuId: number; qty: number }[]
}

/** Members order samples here, and pay for them like for anything else. */
export function sampleRoutes(app: Hono, world: World): void {
  app.post('/ecOrder/createSampleOrder', async (c) => {
    const member = signedIn(c, world)
    const { addressId, productId, skuList } = await c.req.json<SampleRequest>()
    const address = member.addresses.find(({ id }) => id === addressId)
    if (!address) throw new Refusal('请选择收货地址', 'Please choose a delivery address')
    const product = products.find(({ id }) => id === productId)
    if (!product || !skuList.length) throw notOffered()
    const samples = samplesOf(product, member, world)
    const lines = skuList.map(({ skuId, qty }) => {
      // A SKU is matched to its colour by position, so samplesOf has to keep the order of
      // product.colours. An unknown SKU gives -1, which finds neither colour nor price and is
      // refused. A price of 0 passes, as only undefined is refused.
      const at = samples.findIndex((sample) => sample.skuId === skuId)
      const [colour, price] = [product.colours[at], samples[at]?.marketPrice]
      if (!colour || price === undefined) throw notOffered()
      return { product, colour, price, quantity: qty }
    })
    const district = areas.find(({ id }) => id === Number(address.district))
    // An id of 12 makes QS70012: two letters, then digits, the form that the sales routes cut
    // apart for line ids and tracking numbers. The address is copied as text.
    const sale: DevSale = {
      orderNo: `QS${70_000 + world.newId()}`,
      source: OWN_ORDERS,
      lines,
      buyer: {
        name: address.receiverName,
        account: member.userName,
        phone: address.receiverPhone,
        country: String(address.country),
        state: String(address.state ?? ''),
        city: String(address.city ?? ''),
        address: [district?.name, address.address].filter(Boolean).join(' '),
      },
      placed: Date.now(),
    }
    // Newest first. The list and the order get the same sale object, so a change through one shows
    // in the other.
    member.samples.unshift(sale)
    return ok(c, placeOrder(world, member, { orderType: OrderType.sample, sale }).orderNo)
  })
}
