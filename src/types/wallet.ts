/** The accounts of a member's wallet, as the server numbers them. */
export const WalletTab = { pending: 1, available: 2, beans: 3, bounty: 4 } as const
export type WalletTab = (typeof WalletTab)[keyof typeof WalletTab]

/** One account in one month. */
export interface WalletDetail {
  /** Totals of the account in transit. */
  earnedAmount?: number
  invalidAmount?: number
  settleAmount?: number
  /** Of the other accounts. */
  income?: number
  /** Only the list of the account that was asked for is there. */
  pendingDetails?: WalletDetailRow[]
  availableDetails?: WalletDetailRow[]
  digitalCoinDetails?: WalletDetailRow[]
  rewardsDetails?: WalletDetailRow[]
}

export interface WalletDetailRow {
  description?: string
  createTime?: string
  /** A second short text. */
  desc1?: string
  transAmount?: number
  /** 1: stands out. */
  status?: number
}

/** What a seller's orders have earned, yuan. */
export interface CommissionDealerRow {
  dealerName?: string
  dealerMoney?: number
}

/** A bank card. Whatever else the server sends of it goes back with an edit. */
export interface BankAccount {
  id?: number
  accountNumber: string
  bankName: string
  /** The branch that has opened the account. */
  bankAddress: string
  accountHolder: string
  /** 1: payouts go here unless another card is chosen. */
  receiveDefault: number
  bankCode?: string
}

export const WithdrawalType = { commission: 1, bounty: 2 } as const
export type WithdrawalType = (typeof WithdrawalType)[keyof typeof WithdrawalType]

/** The commission that can be withdrawn, yuan. */
export interface WithdrawPreInfo {
  /** In the order in which they are offered. */
  orderList?: WithdrawOrder[]
  /** How often a member may withdraw in a month. */
  withdrawCount?: number
  applyWithDrawPreMoney?: number
}

/** Goes back to the server as it came, whatever else it holds. */
export interface WithdrawOrder {
  orderProfit: number
}

export interface PayRecord {
  id: number
  /** The kind of what was paid for, with its name as the server words it. */
  transType: number
  transTypeName: string
  description?: string
  transDate: string
  /** Numbered otherwise than `PayType`. */
  paymentMethod?: number
  /** Yuan. */
  transAmount: number
}
