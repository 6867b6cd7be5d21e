import type { Context, MiddlewareHandler } from 'hono'
import { sleep } from '../src/platform/sleep'
import type { World } from './world'

export interface Fault {
  path: string
  as: FaultKind
}

/** A reply code, an HTTP status, other data, the usual answer after so many milliseconds, or no answer at all. */
export type FaultKind =
  { code: number } | { status: number } | { data: unknown } | { delay: number } | 'silence'

/** How a server words what it was told to answer. */
interface Wording {
  refuse: (c: Context, code: number) => Response
  answer: (c: Context, data: unknown) => Response
}

/** Answers the next request to a path as `failNext` wants it. */
export const answerFaults =
  (world: World, { refuse, answer }: Wording): MiddlewareHandler =>
  async (c, next) => {
    const at = world.faults.findIndex((fault) => c.req.path === fault.path)
    const [fault] = at < 0 ? [] : world.faults.splice(at, 1)
    if (!fault) return next()
    if (fault.as === 'silence') return new Promise<never>(() => {})
    if ('data' in fault.as) return answer(c, fault.as.data)
    if ('status' in fault.as) return new Response(null, { status: fault.as.status })
    if ('code' in fault.as) return refuse(c, fault.as.code)
    const { delay } = fault.as
    await sleep(delay)
    return next()
  }
