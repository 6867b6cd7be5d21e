import { deepClone } from './util'

/** What the server has of a record, by field. */
export type Fields = Record<string, unknown>

export const isSame = (one: unknown, other: unknown) =>
  one === other ||
  (typeof one === 'object' && typeof other === 'object' && JSON.stringify(one) === JSON.stringify(other))

export const copy = <Value>(value: Value): Value =>
  typeof value === 'object' && value ? deepClone(value) : value

const idsOf = (value: unknown) =>
  Array.isArray(value) ? value.map((row: { id?: unknown } | null) => row?.id) : []

type Choose = (mine: unknown, before: readonly unknown[], now: unknown) => unknown

/**
 * What the member has changed since `before`, in what is there `now`. Before that there was one value, or several where a
 * save was never answered: only what is like all of them is no change. In rows that have ids both are taken, field by field.
 */
export function merged(
  mine: unknown,
  before: readonly unknown[],
  now: unknown,
  choose: Choose = (changed) => changed,
): unknown {
  if (before.every((one) => isSame(mine, one))) return copy(now)
  const ids = idsOf(mine)
  const areRows = ids.length && ids.every((id, place) => id !== undefined && ids.indexOf(id) === place)
  // Rows that the member has added, moved or taken out are the member's own.
  if (!areRows || !before.every((one) => isSame(ids, idsOf(one))) || !Array.isArray(now))
    return choose(mine, before, now)
  return (now as Fields[]).map((row) => {
    const place = ids.indexOf(row.id)
    if (place < 0) return copy(row)
    const own = (mine as Fields[])[place]!
    const earlier = (before as Fields[][]).map((rows) => rows[place]!)
    const mergedField = (key: string) =>
      merged(
        own[key],
        earlier.map((one) => one[key]),
        row[key],
        choose,
      )
    return Object.fromEntries(Object.keys({ ...row, ...own }).map((key) => [key, mergedField(key)]))
  })
}

/** The same for changes from an earlier visit: they count only where nothing else has taken the place of what was there. */
export const restored = (mine: unknown, before: readonly unknown[], now: unknown): unknown =>
  merged(mine, before, now, (change, replaced, newest) =>
    replaced.some((one) => isSame(one, newest)) ? change : copy(newest),
  )
