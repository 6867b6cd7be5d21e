/** An order on its way from the buyer's payment to its end. */
export const OrderStatus = {
  unpaid: '1',
  awaitingShipment: '2',
  shipped: '3',
  completed: '4',
  cancelled: '5',
  closed: '6',
} as const
export type OrderStatus = (typeof OrderStatus)[keyof typeof OrderStatus]

/** The `orderSource` of orders placed in the app itself, the samples. */
export const OWN_ORDERS = 'tazb'

/** One item of an order. */
export interface OrderLine {
  id: number
  itemName: string
  itemUrl?: string
  /** Its currency sign stands in the first of these in an order's detail, in the second in lists of samples. */
  itemPriceCurrency?: string
  itemPriceCurrencySymbol?: string
  itemPrice: number
  qtyOrdered: number
  /** Colour, size and the like. */
  sku?: string
  /** The product's number on the platform. */
  itemId?: string
}

/** What a platform tells of every order. */
interface PlacedOrder {
  orderNo: string
  /** A value of the dictionary of selling platforms, or `OWN_ORDERS`. */
  orderSource: string
  buyerFullname: string
  totalPrice: number
  createTime: string
}

/** An order that a buyer has placed on a platform for a product that the member promotes. */
export interface SalesOrder extends PlacedOrder {
  orderStatus: string
  totalPriceCurrency?: string
  /** The member's commission, not settled yet. */
  profit?: number
  /** A `TrackingRecord` as JSON text. */
  trackingJsonData?: string
}

/** A sample that the member has bought. */
export interface SampleOrder {
  orderNo: string
  orderStatus: string
  trackingNo?: string
  orderDetails: OrderLine[]
}

/** Who gets the parcel. With the country "1", China, state and city are ids of the region tree. */
interface Delivery {
  buyerPhone?: string
  buyerEmail?: string
  buyerCountry?: string
  buyerState?: string
  buyerCity?: string
  buyerAddreess?: string
}

/** What the details of both kinds of orders tell of their origin. */
interface OrderOrigin extends PlacedOrder, Delivery {
  /** The buyer's account on the platform, the shop's, and where that is. */
  buyerUserId?: string
  sellerId?: string
  siteCode?: string
}

export interface SalesOrderDetail extends OrderOrigin {
  orderStatus: string
  /** "0": not shipped, "1": shipped, "2": overdue. */
  orderShipStatus?: string
  totalPriceCurrency?: string
  orderDetails?: OrderLine[]
  trackingJsonData?: string
}

/** An order whose goods the buyer sends back. */
export interface AfterSaleOrder extends PlacedOrder {
  asNo: string
  /** 0: awaiting the parcel's number, 1: awaiting the parcel, 2: stored, 3: rejected. */
  warehousingType: number
  orderStatus?: string
  totalPriceCurrency?: string
}

export interface AfterSaleDetail extends OrderOrigin {
  asNo: string
  warehousingType: number
  afterSaleDetails?: OrderLine[]
}

export interface TrackingRecord {
  carrierName?: string
  trackingNo?: string
  /** The latest first. */
  items?: TrackingEvent[]
}

export interface TrackingEvent {
  /** A date, a blank and a time. Carriers leave it out of some events. */
  dateTime?: string | null
  status: string
  location?: string
}
