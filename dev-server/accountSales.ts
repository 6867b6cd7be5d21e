import { ChargeType } from '../src/types/creation'
import { OrderType, type AccountActivation, type OrderDetailLine } from '../src/types/order'
import { AccountStatus, CloudPhoneExpireStatus } from '../src/types/thirdAccount'
import type { Purchase } from './purchases'
import { Refusal } from './reply'
import { RENEWAL, type DevAccount } from './seed/accounts'
import type { DevMember } from './seed/members'
import { CHARGE_RATE } from './seed/shop'
import { DAY, inLanguageOf, timeText, type Text } from './seed/text'

/** Yuan. */
const ACCOUNT_PRICE = 19.9

const SERVICES: Text[] = [
  { zh: '云主机服务', en: 'Cloud phone' },
  { zh: '标准托管', en: 'Standard hosting' },
  { zh: '高级托管', en: 'Premium hosting' },
  { zh: '橱窗VIP服务', en: 'Showcase VIP' },
  { zh: '官方号激活', en: 'Official account' },
  { zh: '渠道号激活', en: 'Channel account' },
]

/** What an order sells of accounts, or for them: how many, and the price of one in yuan. */
interface AccountSale {
  name: Text
  price: number
  masters: number
  followers: number
}

export function accountSaleOf(member: DevMember, order: Purchase): AccountSale | undefined {
  if (order.orderType === OrderType.platformAccounts) {
    const count = (role: '0' | '1') =>
      order.buyAccountDtoList
        .filter(({ isMaster }) => isMaster === role)
        .reduce((sum, { num }) => sum + num, 0)
    return {
      name: { zh: '代理账号', en: 'Agent accounts' },
      price: ACCOUNT_PRICE,
      masters: count('1'),
      followers: count('0'),
    }
  }
  if (order.orderType !== OrderType.activation) return
  const accounts = accountsOf(member, order.buildAccountDto)
  const name = SERVICES[Number(order.buildAccountDto.serviceType)]
  if (!name || !accounts[0]) throw new Refusal('请选择激活服务', 'Please choose a service')
  const price = activationPrice(order.buildAccountDto, accounts[0])
  return { name, price, masters: accounts.length, followers: 0 }
}

function activationPrice({ serviceType, saleType }: AccountActivation, { platform }: DevAccount): number {
  const fees = RENEWAL.accountFeeList.find((one) => one.platform === platform)
  const prices = [
    Number(saleType) === 2 ? RENEWAL.cloudPhoneRenewBuyOnePrice : RENEWAL.cloudPhoneRenewOnePrice,
    fees?.accountServiceOnePrice,
    fees?.accountServiceTwoPrice,
    fees?.accountServiceVipPrice,
    fees?.linkShopPrice,
    fees?.linkShopPrice,
  ]
  const price = prices[Number(serviceType)]
  if (!price) throw new Refusal('该平台不支持此服务', 'This platform does not offer the service')
  return price
}

/** As orders list it. */
export function saleLine(member: DevMember, { name, price }: AccountSale): OrderDetailLine {
  const text = inLanguageOf(member, name)
  const balancePrice = Math.round(price * CHARGE_RATE.second)
  return { id: 1, goodsName: text, priceDesc: text, chargeType: ChargeType.single, price, balancePrice }
}

/** Bought accounts await their activation; those that it was bought for work from now on. */
export function deliverAccounts(member: DevMember, order: Purchase): void {
  if (order.orderType === OrderType.platformAccounts) {
    for (const { num, platform, isMaster, siteCode, lastLanguage, masterId } of order.buyAccountDtoList)
      for (let n = 0; n < num; n++) {
        const id = Math.max(600, ...member.accounts.map((account) => account.id)) + 1
        member.accounts.push({
          id,
          platform,
          isMaster,
          siteCode,
          nickName: `agent.${platform}.${id}`,
          ...(isMaster === '1' ? { lastLanguage: Number(lastLanguage) } : { masterId: Number(masterId) }),
          accountType: 2,
          accountStatus: AccountStatus.inactive,
          videoAuth: 1,
          saleAuth: 1,
        })
      }
  }
  if (order.orderType === OrderType.activation) {
    const { saleType, ...activation } = order.buildAccountDto
    for (const account of accountsOf(member, activation))
      Object.assign(account, {
        accountStatus: AccountStatus.active,
        saleType,
        cloudPhoneExpireStatus: CloudPhoneExpireStatus.valid,
        cloudPhoneExpireTime: timeText(new Date(Date.now() + 30 * DAY)).slice(0, 10),
      })
  }
}

const accountsOf = (member: DevMember, { shortVideoAccountId }: AccountActivation) =>
  member.accounts.filter(({ id }) => shortVideoAccountId.includes(String(id)))
