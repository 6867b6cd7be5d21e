/** Resolves after so many milliseconds, whether or not its page still stands; timers of `useTimers` end with theirs. */
export const sleep = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))
