import type { ChargeType, FeeConfig } from '../src/types/creation'
import { DAY, timeText } from './seed/text'

/** Bought things carry the days until the member's right ends; below 0 it has ended. */
export type DevFee = [chargeType: ChargeType, daysLeft?: number]

export function fee([chargeType, daysLeft]: DevFee): { feeConfig: FeeConfig; expireTime?: string } {
  return {
    feeConfig: { chargeType, chargeExpireDay: 30 },
    expireTime: daysLeft === undefined ? undefined : timeText(new Date(Date.now() + daysLeft * DAY)),
  }
}
