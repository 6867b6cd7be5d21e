/** A node of the region tree: country, province or state, city, district. */
export interface AreaInfo {
  id: number
  code: string
  name: string
}

/** What a member has picked: ids of the tree, empty where it has nothing beneath the one before, and the names as shown. */
export interface PickedRegion {
  /** The province. */
  state: number
  city: number | ''
  district: number | ''
  line: string
}

/** Where a parcel goes, as one value: the street of one place leads nowhere in the region of another. */
export interface Place extends Pick<DeliveryAddress, 'state' | 'city' | 'district' | 'address'> {
  /** Its region in words. */
  line: string
}

/** Regions are ids of the tree; the server writes some of them as texts. */
export interface DeliveryAddress {
  /** None before it is saved. */
  id?: number
  receiverName: string
  receiverPhone: string
  country?: number | string
  /** The province. */
  state?: number | string
  city?: number | string
  district?: number | string
  /** Kept by the server beside `state` and sent back as it came. */
  province?: number | string
  /** Street and house. */
  address: string
}
