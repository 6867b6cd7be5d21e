import { deepClone, withoutSignature } from './util'

// How what the member has changed in a record comes together with what the server has of it by now.

/** What the server has of a record, by field. */
export type Fields = Record<string, unknown>

export const isSame = (one: unknown, other: unknown) =>
  one === other ||
  (typeof one === 'object' && typeof other === 'object' && JSON.stringify(one) === JSON.stringify(other))

/** What a value says, in whatever way a server writes it: signed anew, a number as a text, or nothing for what is empty. */
const meaningOf = (value: unknown) =>
  JSON.stringify(value, (_, one: unknown) => {
    if (typeof one === 'number') return String(one)
    if (typeof one === 'string') return (/^https?:/.test(one) ? withoutSignature(one) : one) || undefined
    return one === null || (Array.isArray(one) && !one.length) ? undefined : one
  })

/** The server has what it had. */
export const isStill = (before: unknown, now: unknown) => meaningOf(before) === meaningOf(now)

export const copy = <Value>(value: Value): Value =>
  typeof value === 'object' && value ? deepClone(value) : value

/** One that the server has not seen yet has no id. */
type Row = Fields & { id?: unknown }

const find = (rows: readonly Row[], { id }: Row): Row | undefined =>
  id ? rows.find((row) => row.id === id) : undefined

const areRows = (value: unknown): value is Row[] =>
  Array.isArray(value) &&
  value.every((row) => row && typeof row === 'object') &&
  value.every((row: Row) => (find(value, row) ?? row) === row)

/** All of these rows were there: a list that is gone takes along what was changed in them. */
const areKnown = (mine: unknown, before: readonly unknown[]) =>
  areRows(mine) && before.every((rows) => areRows(rows) && mine.every((row) => find(rows, row)))

type Choose = (mine: unknown, before: readonly unknown[], now: unknown) => unknown

/**
 * What the member has changed since `before`, in what is there `now`. Before that there was one value, or several where a
 * save was never answered: only what is like all of them is no change. In rows both are taken, field by field.
 */
export function merged(
  mine: unknown,
  before: readonly unknown[],
  now: unknown,
  choose: Choose = (changed) => changed,
): unknown {
  if (before.every((one) => isSame(mine, one))) return copy(now)
  if (!now && areKnown(mine, before)) return now
  const [news, ...lists] = [now, ...before].map((one) => one ?? [])
  const canJoin = areRows(mine) && areRows(news) && lists.every(areRows)
  return canJoin ? mergedRows(mine, lists, news, choose) : choose(mine, before, now)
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

/** The row as it was sent, by its texts: the server may number it anew, and write a number or nothing for one of them. */
const isStored = (sent: Row, row: Row) =>
  Object.entries(sent).every(([key, value]) => typeof value !== 'string' || isStill(value, row[key]))

/**
 * Each row by that of `stored` which it was; a new one by itself. Those of `numbered` are told by their ids. The others may
 * have got one since: they are told by their texts, and where these were changed, by their places among each other.
 */
function byOrigin(rows: Row[], stored: Row[], numbered: Row[]): Map<Row, Row> {
  const unnumbered = (all: Row[]) => all.filter((row) => !find(numbered, row))
  const [known, own] = [unnumbered(stored), unnumbered(rows)]
  const origins = new Map<Row, Row>()
  const left = new Set(known)
  function pair(isOrigin: (one: Row, row: Row) => boolean) {
    for (const row of own.filter((one) => !origins.has(one))) {
      const origin = known.find((one) => left.has(one) && isOrigin(one, row))
      if (origin && left.delete(origin)) origins.set(row, origin)
    }
  }
  const isInPlace = (one: Row, row: Row) => known.indexOf(one) === own.indexOf(row)
  pair((one, row) => isInPlace(one, row) && isStored(one, row))
  pair(isStored)
  pair(isInPlace)
  return new Map(rows.map((row) => [find(numbered, row) ?? origins.get(row) ?? row, row]))
}

/** What either has added stays, and what either has taken out is gone. */
function mergedRows(mine: Row[], before: readonly Row[][], now: Row[], choose: Choose): Row[] {
  const [stored = [], ...sent] = before
  // Some servers give all rows new ids with each save.
  const numbered = now.some((row) => find(stored, row)) ? stored : []
  const origins = (rows: Row[]) => byOrigin(rows, stored, numbered)
  const [ours, theirs, earlier] = [origins(mine), origins(now), before.map(origins)]
  const wasThere = (origin: Row) => earlier.every((rows) => rows.has(origin))
  const wasSent = (row: Row) => sent.length > 0 && before.flat().some((one) => isStored(one, row))

  const rows = new Map<Row, Row>()
  for (const [origin, row] of theirs) {
    const own = ours.get(origin)
    const past = earlier.map((all) => all.get(origin)).filter((one) => one !== undefined)
    if (own) rows.set(origin, mergedRow(own, past, row, choose))
    else if (!wasThere(origin) && !wasSent(row)) rows.set(origin, copy(row))
  }
  const there = [...rows.keys()]
  const here = [...ours.keys()].filter((origin) => rows.has(origin) || !wasThere(origin))
  const kept = here.filter((origin) => stored.includes(origin))
  const isMoved = stored.filter((origin) => kept.includes(origin)).some((origin, at) => origin !== kept[at])
  const all = isMoved ? joined(here, there) : joined(there, here)
  return all.map((origin) => rows.get(origin) ?? ours.get(origin)!)
}

/** Puts what only the others have before what follows it there: what was added last stays last. */
function joined(rows: Row[], others: Row[]): Row[] {
  const all = [...rows]
  others.reduceRight<Row | undefined>((next, row) => {
    if (!all.includes(row)) all.splice(next ? all.indexOf(next) : all.length, 0, row)
    return row
  }, undefined)
  return all
}
