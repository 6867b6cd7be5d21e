import { reactive } from 'vue'
import { LANMSG } from '@/app/store'
import { getWarehousingTypeOptions, loadRegionName } from '@/common/js/util'
import type { AfterSaleDetail, SalesOrderDetail } from '@/types/sale'
import { labelOf, shippingText } from '../../parts/labels'

/** An order, or what its buyer sends back, which has a number of its own. */
export type OrderDetail = Partial<SalesOrderDetail & AfterSaleDetail>

type Lines = [label: string, value?: string][]

/** What the order is. The buyer's goods on their way back are in a store or not; others are shipped or not. */
export function baseInfo(
  order: OrderDetail,
  isAfterSale: boolean,
  sourceOf: (source?: string) => string,
): Lines {
  const texts = LANMSG.order
  return [
    ...(isAfterSale ? ([[texts.detailAsNo, order.asNo]] as Lines) : []),
    [texts.detailOrderNo, order.orderNo],
    [texts.detailOrderSource, sourceOf(order.orderSource)],
    [texts.detailBuyerFullname, order.buyerFullname],
    [texts.detailBuyerId, order.buyerUserId],
    [texts.detailSellerId, order.sellerId],
    [texts.detailSiteCode, order.siteCode],
    isAfterSale
      ? [texts.detailWarehousingType, labelOf(order.warehousingType, getWarehousingTypeOptions())]
      : [texts.detailOrderShipStatus, shippingText(order)],
    [texts.detailCreateTime, order.createTime],
  ]
}

/** Who gets the parcel. */
export function buyerInfo(order: OrderDetail, regions: Regions): Lines {
  const texts = LANMSG.order
  return [
    [texts.detailBuyerName, order.buyerFullname],
    [texts.detailBuyerPhone, order.buyerPhone],
    [texts.detailBuyerEmail, order.buyerEmail],
    [texts.detailBuyerCountry, isInChina(order) ? '中国' : order.buyerCountry],
    [texts.detailBuyerState, regions.nameOf(order, 'buyerState')],
    [texts.detailBuyerCity, regions.nameOf(order, 'buyerCity')],
    [texts.detailBuyerAddreess, order.buyerAddreess],
  ]
}

type Regions = ReturnType<typeof useRegions>
type Region = 'buyerState' | 'buyerCity'

/** Of a buyer there the server gives ids of regions in place of their names. */
const isInChina = ({ buyerCountry }: OrderDetail) => buyerCountry === '1'

/** The names of a buyer's regions, which may have to be asked for; an id stands where none was found. */
export function useRegions() {
  const names = reactive<Record<string, string>>({})

  async function ask(id: string): Promise<void> {
    names[id] = (await loadRegionName(id, { showLoading: false })) || id
  }

  return {
    load(order: OrderDetail) {
      if (!isInChina(order)) return
      for (const id of [order.buyerState, order.buyerCity]) if (id) void ask(id)
    },
    nameOf(order: OrderDetail, region: Region) {
      const place = order[region] ?? ''
      return isInChina(order) ? names[place] : place
    },
  }
}
