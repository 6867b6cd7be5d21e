/** An amount as the server gives it: a number, or a text that spells one. */
type Amount = number | string | null | undefined
type DateValue = number | string | Date | null | undefined

const NOTHING = '--'

/** Groups thousands; decimals stay as written, whole numbers get ".00". */
export function FormatNumber(value: Amount): string {
  const text = String(value ?? '').trim()
  if (text === '' || Number.isNaN(Number(text))) return NOTHING
  const [whole = '', decimals] = text.split('.')
  return `${whole.replace(/\B(?=(\d{3})+$)/g, ',')}.${decimals || '00'}`
}

/** An amount with its currency, yuan unless told otherwise. Numbers lose the last nought of "19.90" on their way. */
export function priceText(amount: Amount, currency = '￥'): string {
  const number = FormatNumber(amount).replace(/\.\d$/, '$&0')
  return number === NOTHING ? number : currency + number
}

/** What amounts of money make together, exact to the cent: "15.50". */
export function sumText(amounts: Amount[]): string {
  const sum = amounts.reduce<number>((total, amount) => total + Number(amount ?? 0), 0)
  return (Math.round(sum * 100) / 100).toFixed(2)
}

/**
 * From 10,000 on in ten thousands, "1.2345w". Below that mode 1 writes an amount of money, any other mode leaves the
 * value as it is, which suits counters.
 */
export function FormatAmount(value: Amount, mode?: 1): string
export function FormatAmount(value: Amount, mode: number): number | string
export function FormatAmount(value: Amount, mode = 1): number | string {
  if (!value) return mode === 1 ? '0.00' : 0
  const tenThousands = Number(value) / 10_000
  // Fifteen digits are what a division leaves exact; the rest is binary rounding.
  if (Math.abs(tenThousands) >= 1) return `${Number(tenThousands.toPrecision(15))}w`
  return mode === 1 ? FormatNumber(value) : value
}

/**
 * The range between a record's two bounds, "$1.20 ~ $3.40", or the one price where both say the same but for their
 * currency sign. Lists deliver both bounds or neither.
 */
export function setRange<Key extends 'Profit' | 'RetailPrice'>(
  record: { [Bound in `min${Key}` | `max${Key}`]?: string } | undefined,
  key: Key,
): string {
  const min = record?.[`min${key}`] ?? ''
  const max = record?.[`max${key}`] ?? ''
  return min.slice(1) === max.slice(1) ? min : `${min} ~ ${max}`
}

export function FormatDate(value: DateValue, timeOnly = false): string {
  const date = readDate(value)
  if (!date) return NOTHING
  const time = [date.getHours(), date.getMinutes(), date.getSeconds()].map(twoDigits).join(':')
  return timeOnly ? time : `${yearMonthDay(date).join('-')} ${time}`
}

/** With "ch" year-month-day, without a separator month/day/year, else year, month and day around the separator. */
export function FormatYMD(value: DateValue, separator = 'ch'): string {
  const compact = /^(\d{4})(\d{2})(\d{2})$/.exec(String(value))
  if (compact) return `${compact[2]}/${compact[3]}/${compact[1]}`
  const date = readDate(value)
  // The server writes a date that was never set as one in 1900.
  if (!date || date.getFullYear() === 1900) return NOTHING
  const [year, month, day] = yearMonthDay(date)
  return separator ? [year, month, day].join(separator === 'ch' ? '-' : separator) : `${month}/${day}/${year}`
}

/** Hours, minutes and seconds of a duration; what is none comes back unchanged. */
export function formatDuration<T>(seconds: T): T | string {
  if (typeof seconds !== 'number' || !Number.isFinite(seconds) || seconds < 0) return seconds
  return [seconds / 3600, (seconds / 60) % 60, seconds % 60].map(Math.floor).map(twoDigits).join(':')
}

/** Whole seconds of a playing time such as "01:05". */
export function secondsOf(playTime = ''): number {
  const [minutes, seconds] = playTime.split(':').map(Number)
  return (minutes || 0) * 60 + (seconds || 0)
}

/** The last `n` characters, for the visible end of a masked phone number; '' when the text is shorter. */
export function getLastStr(text: string | null | undefined, n = 4): string {
  return text && text.length >= n ? text.slice(text.length - n) : ''
}

export function getFirstStr(text: string | null | undefined, n = 3): string {
  return text && text.length >= n ? text.slice(0, n) : ''
}

/** "@example.com" */
export function getEmailSuffix(address: string | null | undefined): string {
  return /@[^@]*$/.exec(address ?? '')?.[0] ?? ''
}

/** Nothing for what names no time. */
export function readDate(value: DateValue): Date | undefined {
  if (!value) return
  // Without a time zone the server means local time, which the standard promises only for a date with a "T" time.
  const local = typeof value === 'string' && /^(\d{4}-\d{2}-\d{2})(?: (\d.*))?$/.exec(value)
  const date = new Date(local ? `${local[1]}T${local[2] ?? '00:00'}` : value)
  return Number.isNaN(date.getTime()) ? undefined : date
}

function yearMonthDay(date: Date): string[] {
  return [String(date.getFullYear()), twoDigits(date.getMonth() + 1), twoDigits(date.getDate())]
}

function twoDigits(part: number): string {
  return String(part).padStart(2, '0')
}
