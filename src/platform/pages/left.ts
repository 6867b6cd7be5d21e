import { stack, type OpenPage } from './stack'

const pages = new WeakMap<AbortSignal, OpenPage>()

/** The page whose end `left` tells, where the member waits: another tab can lie over it by now. Otherwise that on top. */
export const pageOf = (left?: AbortSignal) => (left && pages.get(left)) ?? stack.value.at(-1)

/** Tells when the page that is on top now, or that of `sooner`, has been left, or `sooner` has ended. */
export function untilLeft(sooner?: AbortSignal): AbortSignal {
  const end = new AbortController()
  const page = pageOf(sooner)
  if (page) pages.set(end.signal, page)
  page?.hooks.unload.add(() => end.abort())
  sooner?.addEventListener('abort', () => end.abort())
  if (sooner?.aborted) end.abort()
  return end.signal
}

/** What comes of a task; nothing as soon as nobody waits for it any more, whatever still runs. */
export function unlessLeft<T>(task: Promise<T>, left: AbortSignal): Promise<T | undefined> {
  return new Promise((resolve, reject) => {
    if (left.aborted) resolve(undefined)
    left.addEventListener('abort', () => resolve(undefined))
    task.then(resolve, reject)
  })
}
