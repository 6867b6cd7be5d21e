import type { DevMember } from './members'

/** A text of the records in both languages. */
export interface Text {
  zh: string
  en: string
}

/** In English for a member who has chosen it, or whose phone speaks it as long as none is chosen; else in Chinese. */
export function inLanguageOf({ login, phoneLanguage }: DevMember, text: Text): string {
  const { lang = 'auto' } = login
  return (lang === 'auto' ? phoneLanguage : lang)?.startsWith('en') ? text.en : text.zh
}

export const MINUTE = 60_000
export const DAY = 1440 * MINUTE

/** Minutes and seconds. */
export const playTime = (seconds: number) =>
  [seconds / 60, seconds % 60].map((part) => String(Math.floor(part)).padStart(2, '0')).join(':')

/** A time text as the server writes it. */
export function timeText(date: Date): string {
  const two = (n: number) => String(n).padStart(2, '0')
  const day = [date.getFullYear(), two(date.getMonth() + 1), two(date.getDate())].join('-')
  return `${day} ${[date.getHours(), date.getMinutes(), date.getSeconds()].map(two).join(':')}`
}
