import { onUnmounted, ref } from 'vue'
import type { CallOptions } from '@/config/service/reply'
import { onHide, onShow } from '@/platform/pages'
import type { ReplyEnvelope } from '@/types/reply'
import { failureOf, useNewest, type Failure } from './loaded'
import { useTimers } from './timers'

interface PollingOptions<T> {
  /** From an answer to the next question, in milliseconds. */
  every: number
  /** Asks the server, with these options of the call. The question before it `hasFailed`, which need not be told again. */
  ask: (options: CallOptions, hasFailed: boolean) => Promise<ReplyEnvelope<T> | undefined>
  /** Takes an answer; true while there is something to wait for. */
  take: (data: T | undefined) => boolean
  /** Goes on after a refusal too. */
  isPersistent?: boolean
}

/**
 * Asks until the server has finished something. A lost answer changes nothing, a refusal ends it unless it is to go on. It
 * rests while the page is not shown, and ends with it.
 */
export function usePolling<T>({ every, ask, take, isPersistent = false }: PollingOptions<T>) {
  const timers = useTimers()
  const newest = useNewest()
  const isOn = ref(false)
  const failure = ref<Failure>()
  /** Drops an answer that comes after its end. */
  let run = 0

  async function poll() {
    timers.stop()
    const thisRun = ++run
    const hasFailed = failure.value !== undefined
    const reply = await newest(
      (options) => ask(options, hasFailed),
      false,
      () => thisRun === run && poll(),
    )
    if (thisRun !== run) return
    failure.value = failureOf(reply)
    isOn.value = !reply || (reply.code === 0 ? take(reply.data) : isPersistent)
    if (isOn.value) timers.after(every, () => void poll())
  }

  function pause() {
    run += 1
    timers.stop()
  }

  let isHidden = false
  function rest() {
    isHidden = true
    pause()
  }
  onHide(rest)
  onUnmounted(rest)
  onShow(() => {
    if (isHidden && isOn.value) void poll()
    isHidden = false
  })

  return {
    isOn,
    /** Of the last question; a refusal is for its owner to tell, with a way to `start` again. */
    failure,
    /** Asks at once, or as soon as the page is shown again. */
    async start() {
      isOn.value = true
      failure.value = undefined
      if (!isHidden) await poll()
    },
    stop() {
      isOn.value = false
      pause()
    },
  }
}
