/**
 * Missing in old web views, which have one tab, and on sites without https; refused where the browser keeps nothing of the
 * site. That is found out before anything runs: a refused request fails like what it was to run, which must not run again.
 */
async function usableLocks(): Promise<LockManager | undefined> {
  const locks = navigator.locks as LockManager | null | undefined
  return locks?.query().then(
    () => locks,
    () => undefined,
  )
}

/** The newest of each name in this tab. */
const newest = new Map<string, Promise<unknown>>()

/** Runs what goes by one name one after the other, in all tabs of the browser. */
export async function inTurn<T>(name: string, run: () => Promise<T>): Promise<T> {
  const locks = await usableLocks()
  if (locks) return locks.request(name, run) as Promise<T>
  const mine = Promise.resolve(newest.get(name)).then(run, run)
  newest.set(name, mine)
  return mine.finally(() => newest.get(name) === mine && newest.delete(name))
}
