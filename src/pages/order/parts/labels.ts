import { shallowRef } from 'vue'
import { LANMSG } from '@/app/store'
import { GetComtem, loadPlatformList } from '@/common/js/util'
import type { DictItem } from '@/types/dict'
import { OrderStatus, OWN_ORDERS, type SalesOrderDetail } from '@/types/sale'

/** What an option calls a value, or the value itself where none knows it. */
export function labelOf(value: unknown, options: readonly { value: unknown; text: string }[]): string {
  return GetComtem(value, options) || String(value ?? '')
}

/** Names where an order comes from. The server's own word stands as long as its dictionary has not come. */
export function useOrderSources(): (source?: string) => string {
  const platforms = shallowRef<DictItem[]>([])
  void loadPlatformList('sys_ec_product_platform').then((rows = []) => (platforms.value = rows))
  return (source = '') => GetComtem(source, platforms.value, 'dictValue', 'dictLabel') || source
}

export const getOrderStatusOptions = () => [
  { value: OrderStatus.unpaid, text: LANMSG.orderStatusValue1 },
  { value: OrderStatus.awaitingShipment, text: LANMSG.orderStatusValue2 },
  { value: OrderStatus.shipped, text: LANMSG.orderStatusValue3 },
  { value: OrderStatus.completed, text: LANMSG.orderStatusValue4 },
  { value: OrderStatus.cancelled, text: LANMSG.orderStatusValue5 },
  { value: OrderStatus.closed, text: LANMSG.orderStatusValue6 },
]

/** Orders placed in the app itself have no shipping state of their own; theirs follows from what became of them. */
export function shippingText({
  orderSource,
  orderStatus,
  orderShipStatus,
}: Partial<SalesOrderDetail>): string {
  if (orderSource === OWN_ORDERS) {
    if (orderStatus === OrderStatus.awaitingShipment) return '待发货'
    return orderStatus === OrderStatus.shipped ? '已发货' : ''
  }
  return labelOf(String(orderShipStatus ?? ''), [
    { value: '0', text: LANMSG.orderShipStatusValue0 },
    { value: '1', text: LANMSG.orderShipStatusValue1 },
    { value: '2', text: LANMSG.orderShipStatusValue2 },
  ])
}
