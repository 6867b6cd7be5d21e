/*
 * Prices what a member wants to buy and, once it is paid, carries the purchase out. The orderType
 * steers both halves: priceOf picks the rule for the sum, while deliver changes the member in
 * place or starts the job that was bought. chargeOf, packageOf, phoneOf and videoOf serve both
 * halves and look their subject up afresh at each call. The first three throw a Refusal when they
 * find nothing, whereas videoOf and matrixTaskOf return undefined, which lets deliver try them on
 * any kind of order.
 */
import { OrderType, type AdsCampaign, type OrderDetailLine, type OrderRequest } from '../src/types/order'
import { CloudPhoneExpireStatus } from '../src/types/thirdAccount'
import { accountSaleOf, deliverAccounts } from './accountSales'
import { startJob } from './jobs'
import { book } from './ledger'
import { findTask } from './matrixTasks'
import { startMatrixJob } from './matrixVideos'
import { learningLines, mixCutLines } from './matrixSales'
import { Refusal } from './reply'
import { RENEWAL } from './seed/accounts'
import { RECHARGE } from './seed/ledger'
import { MARKETING_PACKAGES } from './seed/marketing'
import type { DevMatrixTask } from './seed/matrixTasks'
import type { DevMember } from './seed/members'
import { cents, totalOf, type DevSale } from './seed/sales'
import { CHARGE_OPTIONS, CHARGE_RATE, GIFT_PACK, PACKAGES } from './seed/shop'
import { DAY, timeText } from './seed/text'
import { servicesOf } from './services'

/** For which a cloud phone is renewed. */
const PERIODS = {
  1: { name: 'One', days: 30 },
  2: { name: 'Three', days: 90 },
  3: { name: 'Year', days: 365 },
} as const

/** What an order is for. The app orders samples in its own way. */
export type Purchase = OrderRequest | { orderType: typeof OrderType.sample; sale: DevSale }

/** Yuan. */
export function priceOf(member: DevMember, order: Purchase): number {
  switch (order.orderType) {
    case OrderType.sample:
      return totalOf(order.sale)
    case OrderType.beans:
      return chargeOf(order).buyPrice
    case OrderType.membership: {
      // With autoEnewal at 1 the price is firstPrice, otherwise the plain price. deliver tests the
      // same flag to set member.renews, so both places have to change together.
      const { autoEnewal, price, firstPrice } = packageOf(order.vipId).feeConfig
      return autoEnewal === 1 ? firstPrice : price
    }
    case OrderType.giftPack:
      // '0' stands for a pack already bought: deliver writes it, and from then on this check
      // refuses a second one.
      if (member.detail.buySalePack === '0')
        throw new Refusal('您已购买过礼包', 'You have bought the pack already')
      return GIFT_PACK.packPrice
    case OrderType.cloudPhone: {
      // Builds the key into RENEWAL from two choices. For renewType 2 the name is 'Three', so the
      // key is cloudPhoneRenewThreePrice, or cloudPhoneRenewBuyThreePrice when saleType is 2. The
      // names in PERIODS must therefore match the keys of RENEWAL.
      const isSelling = Number(phoneOf(member, order).saleType) === 2
      const { name } = PERIODS[order.renewType]
      return RENEWAL[`cloudPhoneRenew${isSelling ? 'Buy' : ''}${name}Price`]
    }
    case OrderType.platformAccounts:
    case OrderType.activation: {
      // The price is per account and masters cost the same as followers: at 100 each, 1 master and
      // 3 followers come to 400. Where accountSaleOf finds no sale, the defaults make the price 0.
      const { price = 0, masters = 0, followers = 0 } = accountSaleOf(member, order) ?? {}
      return cents(price * (masters + followers))
    }
    case OrderType.aiMarketing:
      return marketingPackageOf(order.adsCampaignMarketingDTO).price
    case OrderType.video:
      // A service without a firstPrice adds nothing to the sum.
      return servicesOf(member, videoOf(member, order)).reduce(
        (sum, { firstPrice = 0 }) => sum + firstPrice,
        0,
      )
    case OrderType.mixCut:
      return sumOf(mixCutLines(member, findTask(member.mixCutTasks, order.mixCutId)))
    case OrderType.learningMatrix:
      return sumOf(learningLines(member, findTask(member.learningTasks, order.mixCutId)))
    default:
      throw new Refusal('订单类型错误', 'There is no such kind of order')
  }
}

const sumOf = (lines: OrderDetailLine[]) => cents(lines.reduce((sum, { price }) => sum + price, 0))

/** Gives the member what a paid order has bought. */
export function deliver(member: DevMember, order: Purchase): void {
  // Stamps the very sale object that the order holds, so whoever else holds that object sees it as
  // paid too.
  if (order.orderType === OrderType.sample) order.sale.paid = Date.now()
  if (order.orderType === OrderType.beans)
    book(member, 'digitalCoinBalance', chargeOf(order).balanceCount, RECHARGE)
  if (order.orderType === OrderType.giftPack) member.detail.buySalePack = '0'
  if (order.orderType === OrderType.cloudPhone) {
    // The new period runs from the moment of delivery: renewType 1 ends 30 days from now, whatever
    // end the phone had before.
    const end = new Date(Date.now() + PERIODS[order.renewType].days * DAY)
    Object.assign(phoneOf(member, order), {
      cloudPhoneExpireStatus: CloudPhoneExpireStatus.valid,
      cloudPhoneExpireTime: timeText(end).slice(0, 10),
    })
  }
  deliverAccounts(member, order)
  const video = videoOf(member, order)
  if (video) startJob(video)
  const task = matrixTaskOf(member, order)
  // Paying for a task that owes just clears the debt and starts nothing; a task that owes nothing
  // has its job started by the payment.
  if (task?.owes) task.owes = false
  else if (task) startMatrixJob(task)
  if (order.orderType === OrderType.membership) {
    const { id, vipName, days, feeConfig } = packageOf(order.vipId)
    // Days still left are kept: 12 left and 30 bought give 42, and the end is then reckoned as 42
    // days from now. A member without an expireDay starts from 0.
    const expireDay = (member.vip.expireDay ?? 0) + days
    const vipExpireTime = timeText(new Date(Date.now() + expireDay * DAY))
    member.vip = { vipMember: 2, vipId: id, vipName, expireDay, vipExpireTime }
    member.renews = feeConfig.autoEnewal === 1
  }
}

/** The video that an order is for. */
export const videoOf = (member: DevMember, order: Purchase) =>
  order.orderType === OrderType.video
    ? member.videos.find(({ id }) => id === Number(order.shortVideoId))
    : undefined

export function matrixTaskOf(member: DevMember, order: Purchase): DevMatrixTask | undefined {
  // Orders without a mixCutId concern no task. Among the rest, mixCut searches the mix tasks and
  // any other type the learning tasks, and Number lets the id come as text.
  if (!('mixCutId' in order)) return
  const tasks = order.orderType === OrderType.mixCut ? member.mixCutTasks : member.learningTasks
  return tasks.find(({ id }) => id === Number(order.mixCutId))
}

/** The account whose cloud phone an order renews. */
function phoneOf(
  member: DevMember,
  order: Extract<OrderRequest, { orderType: typeof OrderType.cloudPhone }>,
) {
  const account = member.accounts.find(({ id }) => id === order.shortVideoAccountId)
  if (!account) throw new Refusal('账号不存在', 'There is no such account')
  return account
}

function chargeOf(order: Extract<OrderRequest, { orderType: typeof OrderType.beans }>) {
  const option = CHARGE_OPTIONS.find(({ id }) => id === order.chargeId)
  if (option) return option
  // Reached when no option has the chargeId. A chargeId that matches nothing is refused even if a
  // customPrice came with it. A custom sum must be a whole number from 1 up without leading zeros,
  // so '50' passes while '0', '1.5' and '050' do not.
  if (order.chargeId || !/^[1-9]\d*$/.test(order.customPrice))
    throw new Refusal('请选择充值金额', 'Please select a recharge amount')
  const buyPrice = Number(order.customPrice)
  return { buyPrice, balanceCount: buyPrice * CHARGE_RATE.second }
}

export function marketingPackageOf({ aiMarketingBagId }: AdsCampaign) {
  const found = MARKETING_PACKAGES.find(({ id }) => id === Number(aiMarketingBagId))
  if (!found) throw new Refusal('套餐已下架', 'This package is no longer offered')
  return found
}

function packageOf(vipId: number) {
  const found = PACKAGES.find(({ id }) => id === vipId)
  if (!found) throw new Refusal('套餐已下架', 'This package is no longer offered')
  return found
}
