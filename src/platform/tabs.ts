/** Runs something that only one tab of the browser may do at a time. Answers false while another one is at it. */
export async function inOneTab(name: string, run: () => Promise<void>): Promise<boolean> {
  // Missing in old web views, which have one tab, and on sites without https.
  const locks = navigator.locks as LockManager | null | undefined
  if (!locks) return run().then(() => true)
  return locks.request(name, { ifAvailable: true }, async (lock) => {
    if (lock) await run()
    return lock !== null
  })
}
