/*
 * Answers one read-only request with a mix-cut task in full: its record, voices, product, shots
 * with their texts, and accounts. It gathers these from the helpers that the other task and order
 * routes use too. Reading can still add to the task, since textsOf creates texts for accounts that
 * have none.
 */
import type { Hono } from 'hono'
import type { MixCutShot, MixCutSummary } from '../../src/types/mixCut'
import { OrderType } from '../../src/types/order'
import { findTask } from '../matrixTasks'
import { accountVoList, lengthOf, voicesOf } from '../matrixSales'
import { paymentOf } from '../orders'
import { ok } from '../reply'
import { isPaid } from '../seed/matrixTasks'
import { products } from '../seed/products'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'
import { textsOf } from './mixCutShots'
import { productRow } from './products'

/** A task as a whole, to be read. */
export function mixCutSummaryRoutes(app: Hono, world: World): void {
  app.get('/mix/cut/detail/:id', (c) => {
    const member = signedIn(c, world)
    const task = findTask(member.mixCutTasks, c.req.param('id'))
    // Stays undefined until a product is chosen, and productMyListVO is then left undefined too.
    const product = products.find(({ id }) => id === task.record.productPublishId)
    // The order of the spreads decides which value wins: a name in the record replaces the task's
    // own, while the id and the voices come after the record and replace what it holds. For an
    // unpaid task the payment part spreads false, which adds nothing.
    const summary: MixCutSummary = {
      name: inLanguageOf(member, task.name),
      ...task.record,
      id: task.id,
      ...voicesOf(task, member),
      ...(isPaid(task) && paymentOf(task, OrderType.mixCut, member, world)),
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
