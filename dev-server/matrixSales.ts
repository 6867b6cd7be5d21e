import {
  LENGTH_CHARGE,
  REMAKE_CHARGE,
  type OrderAccountGroup,
  type OrderDetailLine,
  type OrderInfo,
} from '../src/types/order'
import { MakingType } from '../src/types/video'
import { accountGroupsOf } from './matrixTasks'
import { Refusal } from './reply'
import { listed } from './routes/accounts'
import { cutShots, type DevLearningTask } from './seed/learningTasks'
import type { DevMatrixTask } from './seed/matrixTasks'
import type { DevMember } from './seed/members'
import type { DevMixCutTask } from './seed/mixCutTasks'
import { cents } from './seed/sales'
import { CHARGE_RATE } from './seed/shop'
import { inLanguageOf, playTime, type Text } from './seed/text'
import { voices } from './seed/voices'
import type { World } from './world'

/** Yuan for a second of one video that is cut from own materials, or remade. */
const SECOND = 0.2
const REMADE_SECOND = 0.8

const secondsOf = ({ shots = [{ id: 0, shotTime: 5 }] }: Pick<DevMatrixTask, 'shots'>) =>
  shots.reduce((sum, { shotTime = 0 }) => sum + shotTime, 0)

/** Of each video, as shown. */
export const lengthOf = (task: DevMatrixTask) => playTime(secondsOf(task))

const hasVoice = (task: DevMatrixTask, member: DevMember) =>
  Object.values(voicesOf(task, member)).some(Boolean)

/** What a task is charged for: the length of its videos on each platform. Voices cost nothing. */
export function mixCutLines(member: DevMember, task: DevMixCutTask): OrderDetailLine[] {
  if (!hasVoice(task, member)) throw incomplete()
  return linesOf(member, lengths(task, secondsOf(task), SECOND, LENGTH_CHARGE, member))
}

/** The same for videos that are remade. */
export function learningLines(member: DevMember, task: DevLearningTask): OrderDetailLine[] {
  if (!hasVoice(task, member) && Number(task.record.useSourceVideoTimbre) !== 1) throw incomplete()
  const seconds = secondsOf({ shots: cutShots(task) })
  return linesOf(member, lengths(task, seconds, REMADE_SECOND, REMAKE_CHARGE, member))
}

const incomplete = () => new Refusal('请先完善矩阵信息', 'Something is missing in this matrix task')

type Charge = [chargeType: number, name: Text, price: number]

function lengths(
  task: DevMatrixTask,
  seconds: number,
  price: number,
  type: number,
  member: DevMember,
): Charge[] {
  if (!seconds || !task.accounts.length) throw incomplete()
  return accountGroupsOf(task, member).map(({ platform, accounts: { length } }) => [
    type,
    { zh: `${platform} ${length} 条 × ${seconds} 秒`, en: `${platform}: ${length} × ${seconds} s` },
    cents(length * seconds * price),
  ])
}

const linesOf = (member: DevMember, charges: Charge[]): OrderDetailLine[] =>
  charges.map(([chargeType, text, price], index) => {
    const balancePrice = Math.round(price * CHARGE_RATE.second)
    const goodsName = inLanguageOf(member, text)
    const beans = inLanguageOf(member, { zh: `${balancePrice} 豆`, en: `${balancePrice} beans` })
    return { id: index + 1, goodsName, priceDesc: `${goodsName} · ${beans}`, chargeType, price, balancePrice }
  })

/** The own voice of a task by its name, or those that it has from the library. */
export function voicesOf({ record }: DevMatrixTask, member: DevMember) {
  const { timbreMaking, timbreName = '', timbreIds = '' } = record
  if (timbreMaking === MakingType.own) return { timbreName, chooseTimbreName: '' }
  const ids = String(timbreIds).split(',').map(Number)
  const chosen = [...voices, ...member.voices].filter(({ id }) => ids.includes(id))
  return { timbreName: '', chooseTimbreName: chosen.map(({ name }) => inLanguageOf(member, name)).join() }
}

/** As an order and the summary of a task list them. */
export const accountVoList = (task: DevMatrixTask, member: DevMember, world: World): OrderAccountGroup[] =>
  accountGroupsOf(task, member).map(({ platform, accounts }) => ({
    platform,
    dictLabel: platform.charAt(0).toUpperCase() + platform.slice(1),
    mixCutAccountList: accounts.map(({ account }) => listed(account, member, world)),
  }))

/** What the order of a task tells besides its price. */
export const matrixInfo = (
  task: DevMatrixTask,
  orderDetails: OrderDetailLine[],
  member: DevMember,
  world: World,
): Partial<OrderInfo> => ({
  ...voicesOf(task, member),
  orderDetails,
  accountVoList: accountVoList(task, member, world),
})
