const DAYS = 30

export interface TimeColumn {
  unit: 'comYear' | 'comMonth' | 'comDays' | 'comHours' | 'comMinutes'
  values: string[]
}

const digits = (n: number) => String(n).padStart(2, '0')
const from = (first: number, end: number) =>
  Array.from({ length: end - first }, (_, index) => digits(first + index))

/** Each wheel stays at its value, also when others come to stand before it, and goes to its first when that is gone. */
const standing = (values: string[], value = '') => (values.includes(value) ? value : values[0])

/**
 * The wheels for the values at which they stand now. They begin so many days from `now`; on the first, times before that of
 * `now` are left out.
 */
export function timeColumns(now: Date, stand: readonly string[], daysAhead: number): TimeColumn[] {
  const days = Array.from({ length: DAYS }, (_, index) => {
    const day = new Date(now.getFullYear(), now.getMonth(), now.getDate() + daysAhead + index)
    return [String(day.getFullYear()), digits(day.getMonth() + 1), digits(day.getDate())] as const
  })
  const years = [...new Set(days.map(([year]) => year))]
  const ofYear = days.filter(([year]) => year === standing(years, stand[0]))
  const months = [...new Set(ofYear.map(([, month]) => month))]
  const ofMonth = ofYear.filter(([, month]) => month === standing(months, stand[1]))
  const monthDays = ofMonth.map(([, , day]) => day)
  const isFirstDay = ofMonth[0] === days[0] && standing(monthDays, stand[2]) === monthDays[0]
  const hours = from(isFirstDay ? now.getHours() : 0, 24)
  const isFirstHour = isFirstDay && standing(hours, stand[3]) === hours[0]
  return [
    { unit: 'comYear', values: years },
    { unit: 'comMonth', values: months },
    { unit: 'comDays', values: monthDays },
    { unit: 'comHours', values: hours },
    { unit: 'comMinutes', values: from(isFirstHour ? now.getMinutes() : 0, 60) },
  ]
}

export const chosenValues = (columns: readonly TimeColumn[], stand: readonly string[]) =>
  columns.map(({ values }, index) => standing(values, stand[index])!)

/** A form can lie for days. */
export const hasPassed = (time: string) => new Date(time.replace(' ', 'T')) <= new Date()

/** What the wheels show for a time. */
export const valuesOf = (time: string): string[] => time.match(/\d+/g) ?? []

export const timeOf = ([year, month, day, hour, minute]: readonly string[]) =>
  `${year}-${month}-${day} ${hour}:${minute}:00`
