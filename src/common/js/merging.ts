import { deepClone, withoutSignature } from './util'

// How what the member has changed in a record comes together with what the server has of it by now.

/** What the server has of a record, by field. */
export type Fields = Record<string, unknown>

export const isSame = (one: unknown, other: unknown) =>
  one === other ||
  (typeof one === 'object' && typeof other === 'object' && JSON.stringify(one) === JSON.stringify(other))

const unsigned = (value: unknown) =>
  JSON.stringify(value, (_, one: unknown) =>
    typeof one === 'string' && /^https?:/.test(one) ? withoutSignature(one) : one,
  )

/** The server has what it had, though it can sign the addresses in it anew with each answer. */
export const isStill = (before: unknown, now: unknown) => unsigned(before) === unsigned(now)

export const copy = <Value>(value: Value): Value =>
  typeof value === 'object' && value ? deepClone(value) : value

/** One that the server has not seen yet has no id. */
type Row = Fields & { id?: unknown }

const areRows = (value: unknown): value is Row[] =>
  Array.isArray(value) && value.every((row) => typeof row === 'object' && row)

const hasId = ({ id }: Row) => id !== undefined

const find = (rows: readonly Row[], { id }: Row): Row | undefined =>
  id === undefined ? undefined : rows.find((row) => row.id === id)

/** All of these rows were there: a list that is gone takes along what was changed in them. */
const areKnown = (mine: unknown, before: readonly unknown[]) =>
  areRows(mine) && before.every((rows) => areRows(rows) && mine.every((row) => find(rows, row)))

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
  if (!now && areKnown(mine, before)) return now
  const areNumbered = areRows(now) && now.every((row) => find(now, row) === row)
  const haveIds = areNumbered && [mine, now, ...before].some((rows) => areRows(rows) && rows.some(hasId))
  if (!areRows(mine) || !areRows(now) || !before.every(areRows)) return choose(mine, before, now)
  return haveIds
    ? mergedRows(mine, before, now, choose)
    : (mergedPlaces(mine, before, now) ?? choose(mine, before, now))
}

/**
 * Rows without ids are told by their places. What others have changed or put after them stays; nothing where they have changed
 * the same one, or taken one out.
 */
function mergedPlaces(mine: Row[], before: readonly Row[][], now: Row[]): Row[] | undefined {
  const known = Math.max(...before.map(({ length }) => length))
  const isAsBefore = (rows: Row[], at: number) =>
    before.every((earlier) => at >= earlier.length || isStill(earlier[at], rows[at]))
  const isFree = (at: number) => isStill(mine[at], now[at]) || (mine.length >= known && isAsBefore(mine, at))
  const changed = now.flatMap((_, at) => (at < known && !isAsBefore(now, at) ? at : []))
  if (now.length < known || !changed.every(isFree)) return
  const added = now.slice(known).filter((row) => !mine.some((one) => isStill(one, row)))
  return [...mine.map((row, at) => (changed.includes(at) ? copy(now[at]!) : row)), ...added.map(copy)]
}

/** A change counts only where nothing else has taken the place of what was there. */
export const unlessReplaced: Choose = (change, before, now) =>
  before.some((one) => isStill(one, now)) ? change : copy(now)

/** The same for changes from an earlier visit. */
export const restored = (mine: unknown, before: readonly unknown[], now: unknown): unknown =>
  merged(mine, before, now, unlessReplaced)

/** The same of a single row. */
export function mergedRow<T extends object>(mine: T, before: readonly T[], now: T, choose?: Choose): T {
  const field = (key: keyof T) =>
    merged(
      mine[key],
      before.map((one) => one[key]),
      now[key],
      choose,
    )
  const keys = Object.keys({ ...now, ...mine }) as (keyof T)[]
  return Object.fromEntries(keys.map((key) => [key, field(key)])) as T
}

/** What either has added stays, and what either has taken out is gone. */
function mergedRows(mine: Row[], before: readonly Row[][], now: Row[], choose: Choose): Row[] {
  const inAll = (row: Row) => before.map((rows) => find(rows, row)).filter((one) => one !== undefined)
  // What was sent without an id has one by now: it is nothing that others have added.
  const areSent = before.some((rows) => !rows.every(hasId))
  const theirs = now.flatMap((row) => {
    const own = find(mine, row)
    if (own) return [mergedRow(own, inAll(row), row, choose)]
    return areSent || inAll(row).length ? [] : [copy(row)]
  })
  const isTakenOut = (row: Row) => !find(now, row) && inAll(row).length === before.length
  const ours = mine.filter((row) => !isTakenOut(row)).map((row) => find(theirs, row) ?? row)
  const [first = []] = before
  const orderOf = (rows: Row[], others: Row[]) => rows.filter((row) => find(others, row)).map(({ id }) => id)
  const isMoved = !isSame(orderOf(ours, first), orderOf(first, ours))
  return isMoved ? joined(ours, theirs) : joined(theirs, ours)
}

/** Puts what only the others have after what stands before it there. */
function joined(rows: Row[], others: Row[]): Row[] {
  const all = [...rows]
  others.forEach((row, at) => {
    if (!all.includes(row)) all.splice(all.indexOf(others[at - 1]!) + 1, 0, row)
  })
  return all
}
