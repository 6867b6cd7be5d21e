import type { Hono } from 'hono'
import type { MixCutShot, MixCutSummary } from '../../src/types/mixCut'
import { OrderType, PayType } from '../../src/types/order'
import { findTask } from '../matrixTasks'
import { accountVoList, lengthOf, voicesOf } from '../mixCutSales'
import { amounts } from '../orders'
import { ok } from '../reply'
import { isPaid } from '../seed/matrixTasks'
import type { DevMember } from '../seed/members'
import type { DevMixCutTask } from '../seed/mixCutTasks'
import { products } from '../seed/products'
import { inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'
import { textsOf } from './mixCutShots'
import { productRow } from './products'

/** What paid for a task has codes of its own. */
const PAYMENTS: Partial<Record<PayType, number>> = {
  [PayType.wechat]: 1,
  [PayType.alipay]: 2,
  [PayType.beans]: 4,
  [PayType.paypal]: 6,
  [PayType.reward]: 7,
}

/** A task as a whole, to be read. */
export function mixCutSummaryRoutes(app: Hono, world: World): void {
  app.get('/mix/cut/detail/:id', (c) => {
    const member = signedIn(c, world)
    const task = findTask(member.mixCutTasks, c.req.param('id'))
    const product = products.find(({ id }) => id === task.record.productPublishId)
    const summary: MixCutSummary = {
      ...{ name: inLanguageOf(member, task.name), ...task.record, id: task.id },
      ...voicesOf(task, member),
      ...(isPaid(task) && paymentOf(task, member, world)),
      productMyListVO: product && productRow(product, member, world),
      videoTimeDesc: lengthOf(task),
      mixCutShots: task.shots.map((shot): MixCutShot => ({
        ...shot,
        mixCutShotTextList: textsOf(task, shot, member, world).map((text) => ({
          ...text,
          mixCutAccountInfo: {
            platform: text.platform!,
            nickName: text.accountName,
            siteName: text.siteName,
            lastLanguageName: text.languageName,
          },
        })),
      })),
      accountVoList: accountVoList(task, member, world),
    }
    return ok(c, summary)
  })
}

/** The demo tasks were paid with beans, before there was an order. */
function paymentOf(task: DevMixCutTask, member: DevMember, world: World): Partial<MixCutSummary> {
  const request = { orderType: OrderType.mixCut, mixCutId: task.id }
  const order = world.orders.find(
    ({ request: one, memberId, state }) =>
      memberId === member.id &&
      state === 'paid' &&
      one.orderType === OrderType.mixCut &&
      one.mixCutId === task.id,
  )
  const { shouldPrice, shouldBalancePrice } = order?.price ?? amounts(member, request)
  const submitted = order?.paidAt ?? task.videos[0]?.begins
  return {
    ...{ shouldPrice, shouldBalancePrice, payType: PAYMENTS[order?.payType ?? PayType.beans] },
    createTime: submitted ? timeText(new Date(submitted)) : undefined,
  }
}
