import { LANMSG } from '@/app/store'
import { FormatYMD, joinTexts } from '@/common/js/util'

/** A year of the picker with its months. Their values are their places, which a wheel keeps when the other one turns. */
export interface YearWheel {
  text: string
  value: number
  children: { text: string; value: number; month: string }[]
}

/** The twelve months that end with the current one: the newest year first, its months from the earliest on. */
export function monthWheels(now: Date): YearWheel[] {
  const year = now.getFullYear()
  const current = now.getMonth() + 1
  const wheels = [yearWheel(year, 1, current)]
  if (current < 12) wheels.push(yearWheel(year - 1, current + 1, 12))
  return wheels.map((wheel, value) => ({ ...wheel, value }))
}

function yearWheel(year: number, from: number, to: number): Omit<YearWheel, 'value'> {
  const months = Array.from({ length: to - from + 1 }, (_, i) => String(from + i).padStart(2, '0'))
  return {
    text: joinTexts(year, LANMSG.my.walletYear),
    children: months.map((month, value) => ({
      text: joinTexts(month, LANMSG.my.walletMonth),
      value,
      month: `${year}-${month}`,
    })),
  }
}

/** "2025-03" */
export const currentMonth = () => FormatYMD(new Date()).slice(0, 7)
