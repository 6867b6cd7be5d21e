import { computed, ref } from 'vue'
import { LANMSG } from '@/app/store'
import { usePolling } from '@/common/js/polling'
import { createQueue } from '@/common/js/queue'
import { GAP, isLateStart, watchDeviceLiveStatus, worksLate } from '@/components/live/aiServer'
import { isAnothersLive } from '@/components/live/lives'
import { API } from '@/config/api'
import { path } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import { orderDevice } from '@/config/service/devices'
import type { CallOptions } from '@/config/service/reply'
import { getToken } from '@/config/session'
import { systemText } from '@/platform/locale'
import { loading } from '@/platform/notice'
import { currentAsk, onUnload, usePage } from '@/platform/pages'
import { sleep } from '@/platform/sleep'
import type { PhoneLive } from './phoneLive'

const { device, live: phone } = API.live

/** What a live phone tells the API server of its session; other pages tell it with other numbers. */
const Told = { over: 1, begun: 2 } as const

/** An AI live server may take so long to put on air what it has accepted. */
const SLOW_START = 20_000

/**
 * What is sent last is what stays, also when the page is opened again before its last live has ended. No order to an AI live
 * server waits for the API server.
 */
const inTurn = { order: createQueue(), tell: createQueue() }

const tell = ({ liveSessionNo }: PhoneLive, what: number, options?: CallOptions) =>
  inTurn.tell(() => SERVICE.POSTREQUEST(phone.sessionStatus + path`/${liveSessionNo}/${what}`, {}, options))

/** The one that was begun last. */
let newest: PhoneLive | undefined

/**
 * Puts the live that this phone films on air. Whichever way the page is left, it is ended, also where nobody knows whether it
 * has begun. `renew` is called after a gap on the way to the AI live server.
 */
export function useOwnBroadcast(renew: () => void) {
  const page = usePage()
  /** 'started' until the AI live server says that it is 'on'. */
  const state = ref<'off' | 'started' | 'on' | 'failed' | 'ended elsewhere'>('off')
  const pusherStart = computed(() => state.value === 'started' || state.value === 'on')
  /** Was asked to begin, whatever came of it. */
  let begun: PhoneLive | undefined
  let isLeft = false
  /** For who loads the page anew: the session that it has begun, and whether that has been seen on air. */
  const remember = (next: { sn?: string; run?: string }) => (page.query = { ...page.query, ...next })

  let news: [PhoneLive, number] | undefined
  const telling = usePolling({
    every: 5000,
    // It names its session itself: one that has ended takes no phone away from its live.
    ask: async (options) => news && tell(...news, { ...options, token: getToken() }),
    take: () => false,
  })

  function report(...next: [PhoneLive, number]) {
    news = next
    void telling.start()
  }

  /**
   * When its AI live server last had the live that this page has begun, without a gap since the start. What it has accepted
   * counts as seen until it has had its time.
   */
  let seenAt = 0
  /**
   * Whether the live that the server has is this one. After a gap it may be the next: the API server is asked each time from
   * then on, as it can be late to hear of that.
   */
  async function isOwn(live: PhoneLive): Promise<boolean> {
    if (live !== begun || Date.now() - seenAt >= GAP) return !(await isAnothersLive(live.liveSessionNo))
    seenAt = Date.now()
    return true
  }

  const watching = usePolling<boolean>({
    every: 5000,
    async ask(_, hasFailed) {
      const live = begun!
      const server = await watchDeviceLiveStatus(live.webUrl)
      if (!server) return
      if (hasFailed) renew()
      const isOn = () => (pusherStart.value ? isOwn(live) : isLateStart(() => isOwn(live)))
      return { code: 0, data: Boolean(server.status) && (await isOn()) }
    },
    take(isOn = false) {
      if (isOn) goOnAir('on')
      else if (state.value === 'on') endedElsewhere()
      else if (state.value === 'started' && Date.now() >= seenAt) fail()
      return begun !== undefined
    },
  })

  function goOnAir(next: 'started' | 'on') {
    if (!pusherStart.value) report(begun!, Told.begun)
    if (next === 'on' && state.value !== 'on') remember({ run: '1' })
    state.value = next
  }

  /** Nothing has come of the start. The server may still begin late. */
  function fail() {
    state.value = 'failed'
    seenAt = 0
    report(begun!, Told.over)
  }

  /** By another phone, or by who sits at the PC. What the server does from now on is not this page's to end. */
  function endedElsewhere() {
    report(begun!, Told.over)
    begun = undefined
    state.value = 'ended elsewhere'
    remember({ sn: '' })
  }

  async function end(live: PhoneLive): Promise<void> {
    /** Then the member has to sign in first, and the API server hears of it from another page. */
    let isSessionLost = false
    let reply: ReturnType<typeof tell> | undefined
    const order = async () => {
      // No live stays on air because the API server is slow to tell whose it is.
      const isToEnd = (await Promise.race([isOwn(live), sleep(3000)])) !== false
      reply = tell(live, Told.over, { showNoAnswer: false, onSessionLost: () => (isSessionLost = true) })
      return !isToEnd || orderDevice(live.webUrl + device.liveEnd, { showErrMsg: false })
    }
    const hasRun = state.value === 'on'
    const isNewest = () => newest === live || newest?.webUrl !== live.webUrl
    for (;;) {
      const isOver = (await inTurn.order(order)) && ((await reply) || isSessionLost)
      if (isOver && (hasRun || !(await worksLate(live.liveSessionNo, live.webUrl, isNewest)))) return
      // That server has the next one by now.
      if (!isNewest()) return
      const question = { content: LANMSG.live.endUnanswered, confirmText: systemText('retry') }
      if (!(await currentAsk()(question))) return
    }
  }
  onUnload(() => {
    isLeft = true
    if (begun) void end(begun)
  })

  return {
    /** On air. */
    pusherStart,
    /** Was begun, and never went on air. */
    isFailed: computed(() => state.value === 'failed'),
    /** Was on air, and somebody else has ended it. */
    isEndedElsewhere: computed(() => state.value === 'ended elsewhere'),
    /** The AI live server can't be reached, which alone knows whether a live that has begun, or may have, is on air. */
    isUnclear: computed(() => watching.failure.value !== undefined),

    async start(live: PhoneLive): Promise<void> {
      if (isLeft) return
      if (begun && begun !== live) void end(begun)
      begun = newest = live
      remember({ sn: live.liveSessionNo, run: '' })
      const order = async () => {
        const isDone = await orderDevice(live.webUrl + device.liveStart)
        // Before anything else in turn: who has left meanwhile ends it next.
        seenAt = isDone ? Date.now() + SLOW_START : 0
        return isDone
      }
      const isStarted = await loading.during(inTurn.order(order))
      if (isStarted === false || isLeft) return
      state.value = 'off'
      if (isStarted) goOnAir('started')
      void watching.start()
    },

    /**
     * A browser has loaded the page anew since it began a live there. The API server may name the next one by now. An address
     * alone puts none on air.
     */
    resume(live: PhoneLive) {
      const { sn, run } = page.query
      if (begun || !page.isRestored || !sn) return
      begun = newest = sn === live.liveSessionNo ? live : { ...live, liveSessionNo: sn }
      if (run === '1') state.value = 'on'
      void watching.start()
    },
  }
}
