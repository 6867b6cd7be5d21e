/** Missing in old web views, which have one tab, and on sites without https. */
const locks = () => navigator.locks as LockManager | null | undefined

/** The newest of each name in this tab. */
const newest = new Map<string, Promise<unknown>>()

/** Runs what goes by one name one after the other, in all tabs of the browser. */
export async function inTurn<T>(name: string, run: () => Promise<T>): Promise<T> {
  const manager = locks()
  if (manager) return manager.request(name, run) as Promise<T>
  const mine = Promise.resolve(newest.get(name)).then(run, run)
  newest.set(name, mine)
  return mine.finally(() => newest.get(name) === mine && newest.delete(name))
}
