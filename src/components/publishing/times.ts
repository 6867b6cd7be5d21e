/** The days on which a video can be published begin tomorrow. */
const DAYS = 30

export interface TimeColumn {
  unit: 'comYear' | 'comMonth' | 'comDays' | 'comHours' | 'comMinutes'
  values: string[]
}

const digits = (n: number) => String(n).padStart(2, '0')
const from = (first: number, end: number) =>
  Array.from({ length: end - first }, (_, index) => digits(first + index))

/** A place beyond the end of a column, which has become shorter, counts as its first. */
const valueAt = (values: string[], place = 0) => values[place] ?? values[0]

/** The wheels for the places at which they stand now. On the first day, times before that of `now` are left out. */
export function timeColumns(now: Date, places: readonly number[]): TimeColumn[] {
  const days = Array.from({ length: DAYS }, (_, index) => {
    const day = new Date(now.getFullYear(), now.getMonth(), now.getDate() + 1 + index)
    return [String(day.getFullYear()), digits(day.getMonth() + 1), digits(day.getDate())] as const
  })
  const years = [...new Set(days.map(([year]) => year))]
  const ofYear = days.filter(([year]) => year === valueAt(years, places[0]))
  const months = [...new Set(ofYear.map(([, month]) => month))]
  const ofMonth = ofYear.filter(([, month]) => month === valueAt(months, places[1]))
  const monthDays = ofMonth.map(([, , day]) => day)
  const isFirstDay = ofMonth[0] === days[0] && valueAt(monthDays, places[2]) === monthDays[0]
  const hours = from(isFirstDay ? now.getHours() : 0, 24)
  const isFirstHour = isFirstDay && valueAt(hours, places[3]) === hours[0]
  return [
    { unit: 'comYear', values: years },
    { unit: 'comMonth', values: months },
    { unit: 'comDays', values: monthDays },
    { unit: 'comHours', values: hours },
    { unit: 'comMinutes', values: from(isFirstHour ? now.getMinutes() : 0, 60) },
  ]
}

export const chosenValues = (columns: readonly TimeColumn[], places: readonly number[]) =>
  columns.map(({ values }, index) => valueAt(values, places[index])!)

/** The form of a publication can lie for days. */
export const hasPassed = (time: string) => new Date(time.replace(' ', 'T')) <= new Date()

export const timeOf = ([year, month, day, hour, minute]: readonly string[]) =>
  `${year}-${month}-${day} ${hour}:${minute}:00`
