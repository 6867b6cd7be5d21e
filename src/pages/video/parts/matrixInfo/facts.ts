import { PublishType } from '@/types/publication'

/** The names of a task's voices; the chosen ones count where it has no others. */
export const voiceNames = ({
  timbreName,
  chooseTimbreName,
}: {
  timbreName?: string
  chooseTimbreName?: string
}) => (timbreName || chooseTimbreName || '').split(',').filter(Boolean)

const PAYMENTS: Record<number, string | undefined> = {
  1: '微信支付',
  2: '支付宝支付',
  3: '银行卡',
  4: '数字豆支付',
  5: '余额支付',
  6: 'PAYPAL',
  7: '赏金支付',
}

interface Priced {
  shouldPrice?: number
  shouldBalancePrice?: number
  payType?: number
}

/** What a task costs, and how that was paid. */
export function costRows({ shouldPrice, shouldBalancePrice, payType }: Priced) {
  const payment = PAYMENTS[Number(payType)]
  if (!shouldPrice) return []
  return [
    { text: '制作费用', value: `¥${shouldPrice}/${shouldBalancePrice ?? '--'}` },
    ...(payment ? [{ text: '支付方式', value: payment }] : []),
  ]
}

/** What the videos are for; nobody may have said so yet. */
export function targetText(publishType?: number): string {
  if (!publishType) return '--'
  return Number(publishType) === PublishType.selling ? '带货' : '引流'
}
