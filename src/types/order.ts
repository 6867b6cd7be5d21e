import type { ShortVideoAccount } from './thirdAccount'

export const OrderType = {
  beans: 1,
  membership: 2,
  video: 3,
  giftPack: 8,
  mixCut: 9,
  platformAccounts: 12,
  cloudPhone: 14,
  activation: 15,
  sample: 16,
  aiMarketing: 18,
  learningMatrix: 19,
} as const
export type OrderType = (typeof OrderType)[keyof typeof OrderType]

export const PayType = {
  wechat: 1,
  alipay: 2,
  paypal: 3,
  beans: 4,
  balance: 5,
  apple: 6,
  /** PayPal under a second number. */
  paypal2: 7,
  reward: 8,
} as const
export type PayType = (typeof PayType)[keyof typeof PayType]

/** Sent twice unchanged, first for the price and then to save the order. Sample orders have endpoints of their own. */
export type OrderRequest =
  | {
      orderType: typeof OrderType.beans
      /** Empty for a custom amount. */
      chargeId: number | ''
      /** Whole yuan as typed; counts only without `chargeId`. */
      customPrice: string
      balanceCount: number
    }
  | { orderType: typeof OrderType.membership; vipId: number; autoSign: number }
  | { orderType: typeof OrderType.video; shortVideoId: number }
  | { orderType: typeof OrderType.giftPack; memberSalesPackId?: number }
  | { orderType: typeof OrderType.mixCut | typeof OrderType.learningMatrix; mixCutId: number }
  | { orderType: typeof OrderType.platformAccounts; buyAccountDtoList: AccountPurchase[] }
  | {
      orderType: typeof OrderType.cloudPhone
      /** 1: a month, 2: a quarter, 3: a year. */
      renewType: 1 | 2 | 3
      shortVideoAccountId: number
    }
  | { orderType: typeof OrderType.activation; buildAccountDto: AccountActivation }
  | { orderType: typeof OrderType.aiMarketing; adsCampaignMarketingDTO: AdsCampaign }

export interface AccountPurchase {
  platform: string
  /** "1": master accounts, "0": accounts that follow a master. */
  isMaster: '0' | '1'
  num: number
  /** The AI language of new masters. */
  lastLanguage?: string
  masterId?: string
  masterNickName?: string
  siteCode: string
  siteName: string
  /** Who follows them. The server is told of new accounts, too, which nobody follows yet. */
  childAccountIdList?: number[]
}

export interface AccountActivation {
  shortVideoAccountId: string[]
  /** 0: a cloud phone alone, 1: standard hosting, 2: premium hosting, 3: VIP, 4: official, 5: channel account. */
  serviceType: number | string
  /** 1: the account does not sell goods, 2: it does. */
  saleType?: number | string
  /** Empty until they are chosen. */
  categoryOneId: number | string
  categoryTwoId: number | string
  categoryThreeId: number | string
}

export interface AdsCampaign {
  shortVideoId: string
  bagType: string
  aiMarketingBagId: string
  marketingBagStartTime: string
  /** Joined by ",". */
  keywords: string
  marketingTerm?: string
}

/** What both the price and the saving of an order answer. */
export interface OrderInfo {
  /** The saved order; the price of a matrix task carries the number of an order that exists already. */
  orderNo?: string
  /** An unpaid order for this task exists already. */
  exitsOrder?: boolean
  aiOrder?: AiOrder
  orderDetails?: OrderDetailLine[]
  /** Of matrix orders: voice names joined by ",". The chosen ones count where the first are missing. */
  timbreName?: string
  chooseTimbreName?: string
  /** Of matrix orders: where the task publishes to. */
  accountVoList?: OrderAccountGroup[]
}

export interface OrderAccountGroup {
  platform: string
  /** The platform's name as shown. */
  dictLabel: string
  mixCutAccountList?: ShortVideoAccount[]
}

/** Money in yuan, balances in beans. */
export interface AiOrder {
  shouldPrice: number
  shouldBalancePrice: number
  totalPrice: number
  totalBalancePrice: number
  /** The price of one platform account. */
  accountPrice?: number
  accountBalancePrice?: number
  accountMasterBuyNum?: number
  accountChildBuyNum?: number
}

/** The `chargeType` of what the videos of a matrix task cost for their length. */
export const LENGTH_CHARGE = 16
/** The same for videos that are remade; their order can have lines of both. */
export const REMAKE_CHARGE = 26

export interface OrderDetailLine {
  id: number
  goodsName: string
  /** The price as shown. */
  priceDesc: string
  chargeType: number
  price: number
  balancePrice: number
  firstPrice?: number
  firstBalancePrice?: number
}

export interface PayOrderReply {
  /** The provider's order: JSON text for WeChat Pay, handed on as it is for Alipay. */
  payParam?: string
}

export const PayStatus = { paid: 1, failed: 2 } as const

export interface PayCheckReply {
  /** Any value that `PayStatus` does not name: still open. Some servers write it as a text. */
  payStatus?: number | string
}

export interface WalletBalance {
  /** Commission on its way, yuan. */
  pendingAmount?: number
  /** Commission that can be withdrawn, yuan. */
  availableAmount?: number
  /** Beans. */
  digitalCoinBalance?: number
  /** The reward balance, yuan. */
  rewardPendingAmount?: number
}
