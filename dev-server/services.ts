import { ChargeType } from '../src/types/creation'
import type { OrderDetailLine } from '../src/types/order'
import { MakingType } from '../src/types/video'
import type { DevFee } from './fees'
import { figures } from './seed/figures'
import { languageOf } from './seed/languages'
import type { DevMember } from './seed/members'
import { CHARGE_RATE } from './seed/shop'
import { inLanguageOf, type Text } from './seed/text'
import type { DevVideo } from './seed/videos'
import { voices } from './seed/voices'

/** Yuan, for the first month and for those that follow. */
const VIDEO = [6, 6] as const
const FIGURE = [9.9, 19.9] as const
const LANGUAGE = [3, 5] as const

/** What a video is charged for: its making, and what its member has no right to use, or none any more. */
export function servicesOf(member: DevMember, video?: DevVideo): OrderDetailLine[] {
  const { peopleMaking, peopleId, timbreId, timbreLanguageId } = video?.record ?? {}
  const figure = peopleMaking === MakingType.own ? undefined : figures.find(({ id }) => id === peopleId)
  // The rows of a voice's languages end in the language's own id.
  const language = voices.some(({ id }) => id === timbreId) && languageOf(Number(timbreLanguageId) % 1000)
  const services: [Text, readonly [number, number]][] = [[{ zh: '视频生成', en: 'Making the video' }, VIDEO]]
  if (figure && isCharged(figure.fee))
    services.push([{ zh: `数字形象 · ${figure.name.zh}`, en: `Figure: ${figure.name.en}` }, FIGURE])
  if (language && isCharged(language.fee))
    services.push([{ zh: `配音语言 · ${language.name.zh}`, en: `Voice in ${language.name.en}` }, LANGUAGE])
  return services.map(([name, [firstPrice, price]], index) => ({
    id: index + 1,
    goodsName: inLanguageOf(member, name),
    priceDesc: inLanguageOf(member, {
      zh: `${beans(firstPrice)}豆 或 ¥${firstPrice}`,
      en: `${beans(firstPrice)} beans or ¥${firstPrice}`,
    }),
    chargeType: ChargeType.single,
    firstPrice,
    firstBalancePrice: beans(firstPrice),
    price,
    balancePrice: beans(price),
  }))
}

const beans = (yuan: number) => Math.round(yuan * CHARGE_RATE.second)

const isCharged = ([chargeType, daysLeft = 0]: DevFee) =>
  (chargeType === ChargeType.timed || chargeType === ChargeType.single) && daysLeft <= 0
