import type { BrowserContext, Locator } from 'playwright-core'
import { STORAGE } from '../src/config/storage'

/** A mid-range phone, 4 times slower than this computer. */
export const PHONE = {
  viewport: { width: 390, height: 844 },
  isMobile: true,
  hasTouch: true,
  locale: 'zh-CN',
}
const SLOWDOWN = 4

type Act = () => Promise<unknown>

/**
 * A new page of such a phone. What it takes is measured by the work of its main thread: a clock runs on while a busy
 * computer does something else.
 */
export async function takePhone(context: BrowserContext, session?: string) {
  if (session) {
    const stored = [STORAGE.token, JSON.stringify(session)] as const
    await context.addInitScript(([key, value]) => localStorage.setItem(key, value), stored)
  }
  const page = await context.newPage()
  const tools = await context.newCDPSession(page)
  await tools.send('Emulation.setCPUThrottlingRate', { rate: SLOWDOWN })
  await tools.send('Performance.enable', { timeDomain: 'threadTicks' })

  async function worked(): Promise<number> {
    const { metrics } = await tools.send('Performance.getMetrics')
    return metrics.find(({ name }) => name === 'TaskDuration')!.value * 1000
  }

  type Place = [x: number, y: number]
  const touch = (type: 'touchStart' | 'touchMove' | 'touchEnd', ...fingers: Place[]) =>
    tools.send('Input.dispatchTouchEvent', { type, touchPoints: fingers.map(([x, y], id) => ({ x, y, id })) })

  return {
    page,
    tools,
    touch,

    /** Milliseconds of all work until `act` has ended. */
    async work(act: Act): Promise<number> {
      const before = await worked()
      await act()
      return (await worked()) - before
    },

    /** Milliseconds of the longest piece of work, in which the screen stands still. */
    async longestStop(act: Act): Promise<number> {
      const browser = context.browser()!
      // Else the browser may collect meanwhile what earlier pages and tries have left.
      await tools.send('HeapProfiler.collectGarbage')
      await browser.startTracing(page, { categories: ['toplevel', 'disabled-by-default-devtools.timeline'] })
      await act()
      const trace = JSON.parse((await browser.stopTracing()).toString()) as { traceEvents: TraceEvent[] }
      const isMain = ({ name, args }: TraceEvent) => name === 'thread_name' && args.name === 'CrRendererMain'
      const threads = trace.traceEvents.filter(isMain).map(({ tid }) => tid)
      const tasks = trace.traceEvents.filter(({ name, tid }) => name === 'RunTask' && threads.includes(tid))
      return Math.max(...tasks.map(({ tdur = 0 }) => tdur)) / 1000
    },

    /** What the page keeps in memory, in MB of its scripts and in elements, shown or not. */
    async kept(): Promise<{ megabytes: number; elements: number }> {
      await tools.send('HeapProfiler.collectGarbage')
      const { usedSize } = await tools.send('Runtime.getHeapUsage')
      const { nodes } = await tools.send('Memory.getDOMCounters')
      return { megabytes: usedSize / 2 ** 20, elements: nodes }
    },

    /** Without Playwright's own looks at the page, which are work too. */
    async tap(button: Locator): Promise<void> {
      await button.scrollIntoViewIfNeeded()
      const { x, y, width, height } = (await button.boundingBox())!
      await page.touchscreen.tap(x + width / 2, y + height / 2)
    },

    async fling(): Promise<void> {
      await touch('touchStart', [195, 750])
      for (let y = 700; y >= 250; y -= 50) await touch('touchMove', [195, y])
      await touch('touchEnd')
      await page.waitForTimeout(500)
    },
  }
}

interface TraceEvent {
  name: string
  tid: number
  args: { name?: string }
  /** Microseconds that its thread has worked on it. */
  tdur?: number
}
