/** Drops a call while the one before it still runs, so that a double tap asks the server once. */
export function oneAtATime<Args extends unknown[], Result>(run: (...args: Args) => Promise<Result>) {
  let isRunning = false
  return async (...args: Args): Promise<Result | undefined> => {
    if (isRunning) return
    isRunning = true
    try {
      return await run(...args)
    } finally {
      isRunning = false
    }
  }
}
