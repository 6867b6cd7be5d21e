export interface ChargeOption {
  id: number
  /** The beans it buys. */
  balanceCount: number
  /** Yuan. */
  buyPrice: number
}

export interface ChargeRate {
  /** The beans that one yuan buys. */
  second: number
}
