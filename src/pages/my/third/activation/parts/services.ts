import { LANMSG } from '@/app/store'
import { priceText } from '@/common/js/util'
import type { AccountActivation } from '@/types/order'
import { AccountTypeClass, type AccountFee, type CloudFeeConfig } from '@/types/thirdAccount'

export type ServiceChoice = Pick<AccountActivation, 'serviceType' | 'saleType'>

export interface ServiceOption extends ServiceChoice {
  /** Missing where a service comes in one kind only. */
  text?: string
  /** Yuan; missing where the server names none. */
  price?: number
}

/** A way to have an account activated. */
export interface ActivationService {
  /** Names its picture; missing for the one that belongs to a class of accounts. */
  key?: 'own' | 'hosting' | 'vip'
  title?: string
  text: string
  /** What the price is for: a month, or one time. */
  unit?: string
  options: [ServiceOption, ...ServiceOption[]]
}

/** Those that accounts of this platform and class can have. */
export function servicesFor(
  config: CloudFeeConfig,
  platform: string,
  accountTypeClass?: string,
): ActivationService[] {
  const fees = config.accountFeeList?.find((one) => one.platform === platform)
  if (accountTypeClass) return [classService(accountTypeClass, fees)]
  const services = [ownService(config), hostingService(fees)]
  return platform.toLowerCase() === 'tiktok' ? [...services, vipService(config, fees)] : services
}

const classService = (accountTypeClass: string, fees?: AccountFee): ActivationService => ({
  title: 'TikTok官方号/渠道号专享',
  text: '申领并关联店铺成为官方号/渠道号，关联成功后，立刻获得橱窗带货能力。',
  options: [
    { serviceType: accountTypeClass === AccountTypeClass.official ? 4 : 5, price: fees?.linkShopPrice },
  ],
})

function ownService(config: CloudFeeConfig): ActivationService {
  const { cloudPhoneFeeType, cloudPhoneRenewOnePrice, cloudPhoneRenewBuyOnePrice } = config
  const { thirdActivationByOwn, thirdActivationIsSale, thirdActivationNotSale } = LANMSG.my
  const option = (saleType: string, name: string, price?: number) => ({
    serviceType: 0,
    saleType,
    price,
    text: `${name}, ${monthly(price)}`,
  })
  return {
    key: 'own',
    text: thirdActivationByOwn,
    unit: LANMSG.comMonth,
    options: [
      option('2', thirdActivationIsSale, cloudPhoneRenewBuyOnePrice),
      option('1', thirdActivationNotSale, cloudPhoneFeeType === 1 ? 0 : cloudPhoneRenewOnePrice),
    ],
  }
}

const monthly = (price?: number) => `${priceText(price)}/${LANMSG.comMonth}`

function hostingService(fees?: AccountFee): ActivationService {
  const { thirdActivationByHosting, thirdActivationStandard, thirdActivationHigh } = LANMSG.my
  return {
    key: 'hosting',
    text: thirdActivationByHosting,
    unit: LANMSG.comTimes,
    options: [
      { serviceType: '1', saleType: 1, text: thirdActivationStandard, price: fees?.accountServiceOnePrice },
      { serviceType: '2', saleType: 2, text: thirdActivationHigh, price: fees?.accountServiceTwoPrice },
    ],
  }
}

/** After its first month the cloud phone is paid for like any other. */
const vipService = (
  { cloudPhoneRenewBuyOnePrice }: CloudFeeConfig,
  fees?: AccountFee,
): ActivationService => ({
  key: 'vip',
  text: `${LANMSG.my.thirdActivationByVip} ${monthly(cloudPhoneRenewBuyOnePrice)}`,
  unit: LANMSG.comTimes,
  options: [{ serviceType: 3, price: fees?.accountServiceVipPrice }],
})
