import { ref } from 'vue'
import { LANMSG } from '@/app/store'
import { usePolling } from '@/common/js/polling'
import { createQueue } from '@/common/js/queue'
import { API } from '@/config/api'
import { path } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import { orderDevice } from '@/config/service/devices'
import type { CallOptions } from '@/config/service/reply'
import { systemText } from '@/platform/locale'
import { loading } from '@/platform/notice'
import { currentAsk, onUnload, usePage } from '@/platform/pages'
import type { PhoneLive } from './phoneLive'

const { device, live: phone } = API.live

/** What a live phone tells the API server of its session; other pages tell it with other numbers. */
const Told = { over: 1, begun: 2 } as const

const tell = ({ liveSessionNo }: PhoneLive, what: number, options?: CallOptions) =>
  SERVICE.POSTREQUEST(phone.sessionStatus + path`/${liveSessionNo}/${what}`, {}, options)

/**
 * Puts the live that this phone films on air. Whichever way the page is left, it is ended, also where nobody knows whether it
 * has begun.
 */
export function useOwnBroadcast() {
  const page = usePage()
  const pusherStart = ref(false)
  /** What is sent last is what stays. */
  const inTurn = createQueue()
  /** Was asked to begin, whatever came of it. */
  let begun: PhoneLive | undefined
  let isLeft = false

  const telling = usePolling({
    every: 5000,
    ask: async (options) => begun && inTurn(() => tell(begun!, Told.begun, options)),
    take: () => false,
  })

  async function end(live: PhoneLive): Promise<void> {
    const ask = currentAsk()
    const order = () =>
      Promise.all([
        orderDevice(live.webUrl + device.liveEnd, { showErrMsg: false }),
        tell(live, Told.over, { showNoAnswer: false }),
      ])
    for (;;) {
      const [isEnded, reply] = await inTurn(order)
      if (isEnded && reply) return
      if (!(await ask({ content: LANMSG.live.endUnanswered, confirmText: systemText('retry') }))) return
    }
  }
  onUnload(() => {
    isLeft = true
    if (begun) void end(begun)
  })

  return {
    /** On air. */
    pusherStart,

    async start(live: PhoneLive): Promise<void> {
      if (isLeft) return
      if (begun && begun !== live) void end(begun)
      begun = live
      pusherStart.value = await loading.during(inTurn(() => orderDevice(live.webUrl + device.liveStart)))
      if (!pusherStart.value || isLeft) return
      page.query = { ...page.query, sn: live.liveSessionNo }
      void telling.start()
    },

    /** A browser has loaded the page anew while this live was on air. */
    resume(live: PhoneLive) {
      if (begun || page.query.sn !== live.liveSessionNo) return
      begun = live
      pusherStart.value = true
    },
  }
}
