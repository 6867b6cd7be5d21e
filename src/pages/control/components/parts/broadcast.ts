import { computed, ref } from 'vue'
import { LANMSG } from '@/app/store'
import { oneAtATime } from '@/common/js/oneAtATime'
import { usePolling } from '@/common/js/polling'
import { useTimers } from '@/common/js/timers'
import { showToast, syncSessionStatus } from '@/common/js/util'
import { GAP, isLateStart } from '@/components/live/aiServer'
import { useHeartbeat } from '@/components/live/heartbeat'
import { followSession, forgetLive, isOnAir, machinesOf } from '@/components/live/lives'
import { SETTLES_AFTER, startLive } from '@/components/live/pcSuite'
import { followChange } from '@/config/service/changes'
import { loading } from '@/platform/notice'
import { onUnload, usePage } from '@/platform/pages'
import type { LiveSession } from '@/types/live'
import { createEnding } from './ending'
import {
  isEndUnheard,
  isKnownOnAir,
  loadIsOn,
  mayBeOnAir,
  watchLive,
  whyNoChannel,
  type PcWord,
} from './onAir'

/** The AI live server takes a moment after a start: so often it may say that it has no live. */
const DENIALS = 4

/** A PC that has just begun a live can refuse to end it yet. Later a refusal tells that it has none any more. */
const STARTS_WITHIN = 20_000

/**
 * What is known of a live. The member can start one that is off, has failed or was ended elsewhere, and end it in all other
 * states.
 */
type State =
  | 'off'
  /** It may have begun all the same: both servers are asked until they tell. */
  | 'start unanswered'
  /** Nothing has come of its start so far. Its PC may still begin it: both servers are asked on. */
  | 'failed'
  | 'on'
  /** It was on, and nobody can be reached who knows whether it still is. */
  | 'out of touch'
  /** It may go on: both servers are asked until they tell. */
  | 'end unanswered'
  /** By another phone, or by who sits at the PC. */
  | 'ended elsewhere'

/**
 * Puts a session on air and takes it off again. What the PC has said counts; without an answer it is unclear until the API
 * server and the AI live server have told. Who leaves the page leaves no live behind.
 */
export function useBroadcast(liveSessionNo: string, on: { begin: () => void; end: () => void }) {
  const page = usePage()
  const ending = createEnding(liveSessionNo)
  /** Whether the live is this page's own. A browser that loads the page anew still knows. */
  const isOwn = () => page.query.own === '1'
  const setOwn = (isOurs: boolean) => (page.query = { ...page.query, own: isOurs ? '1' : '' })

  const state = ref<State>(isOwn() ? 'start unanswered' : 'off')
  const isStartPlay = computed(() => ['on', 'out of touch', 'end unanswered'].includes(state.value))
  const isUnanswered = () => ['start unanswered', 'end unanswered'].includes(state.value)
  const whyNotStarted = ref('')
  const isUnclear = computed(() => isUnanswered() || state.value === 'out of touch')
  let isLeft = false
  let isEnding = false
  onUnload(() => {
    isLeft = true
    if (state.value === 'start unanswered') void ending.offerLate()
    if (isEnding) return
    if (isUnclear.value) void ending.insist()
    else if (isStartPlay.value) void ending.offer()
    else if (state.value === 'failed') void followChange(ending.giveUp())
  })

  const watching = useHeartbeat({ isPersistent: true })
  /** Counts starts and ends. */
  let turns = 0
  /** Counts until the AI live server has been seen to have the live: that knows better from then on. */
  let pcSaid: PcWord
  let begunAt = Date.now()
  const isJustBegun = () => pcSaid === 'begun' && Date.now() - begunAt < STARTS_WITHIN

  /** Somebody else may have ended it. */
  async function look(asked = watchLive(liveSessionNo)): Promise<void> {
    const turn = turns
    const isOn = await loadIsOn(liveSessionNo, pcSaid, asked)
    if (turn !== turns || !isStartPlay.value || isUnanswered() || isLeft) return
    if (isOn === false) become('ended elsewhere')
    else state.value = isOn ? 'on' : 'out of touch'
  }

  /**
   * While it is on air. The API server is told so of the page's own live, until it refuses; never that it goes on where the AI
   * live server denies that, or it would be the only one to know of it.
   */
  function follow() {
    let denials = 0
    let heardAt = Date.now()
    let isToTell = isOwn()
    void watching.start(async (options) => {
      const asked = watchLive(liveSessionNo)
      const server = await asked
      if (!isStartPlay.value) return
      // It may be the next one: where the phone has slept since, or the API server says that this one has ended.
      const isSeen = server?.status && isToTell && state.value === 'on' && Date.now() - heardAt < GAP
      if (server) heardAt = Date.now()
      if (server?.status) pcSaid = undefined
      const isNew = pcSaid === 'begun'
      if (!isSeen && (!isNew || !server || ++denials > DENIALS)) await look(asked)
      if (!isToTell || !isStartPlay.value || (!isNew && server && !server.status)) return
      const reply = await syncSessionStatus({ liveSessionNo, liveStatus: 1 }, options)
      isToTell = !reply || reply.code === 0
      // It may still take a new one for the live before, which has ended.
      if (!isToTell && !isNew) await look()
      return reply
    })
  }

  function become(next: 'off' | 'failed' | 'on' | 'ended elsewhere') {
    const wasOn = isStartPlay.value
    state.value = next
    whyNotStarted.value = ''
    turns += 1
    if (next !== 'on') {
      setOwn(next === 'failed')
      if (next !== 'failed') forgetLive(liveSessionNo)
      watching.stop()
      return on.end()
    }
    if (!wasOn) {
      pcSaid = 'begun'
      begunAt = Date.now()
      setOwn(true)
      on.begin()
    }
    follow()
  }

  const timers = useTimers()
  const inquiry = usePolling<boolean>({
    every: 2000,
    async ask() {
      const load = () => loadIsOn(liveSessionNo, pcSaid)
      const isOn = await (state.value === 'failed' ? isLateStart(load) : load())
      return isOn === undefined ? undefined : { code: 0, data: isOn }
    },
    take(isOn = false) {
      const isEnd = state.value === 'end unanswered'
      if (isOn) {
        become('on')
        showToast(isEnd ? LANMSG.connectFail : LANMSG.operateOk)
      } else if (isEnd) become('off')
      else if (state.value === 'start unanswered') {
        become('failed')
        showToast(LANMSG.connectFail)
        whyNotStarted.value = LANMSG.connectFail
      }
      return state.value === 'failed'
    },
  })

  function findOut() {
    state.value = isStartPlay.value ? 'end unanswered' : 'start unanswered'
    // The server would go on believing it.
    watching.stop()
    timers.after(SETTLES_AFTER, () => void inquiry.start())
  }

  async function begin(): Promise<void> {
    // An earlier start has worked while the member was getting ready, or nobody waits for this one any more.
    if (isStartPlay.value || isLeft) return
    // It may still work, whatever comes of this one.
    const hasFailed = state.value === 'failed'
    inquiry.stop()
    setOwn(true)
    state.value = 'off'
    whyNotStarted.value = ''
    const refusal = await loading.during(startLive(liveSessionNo))
    if (refusal === undefined) pcSaid = undefined
    if (isLeft) {
      if (refusal === undefined) void ending.offerLate()
      if (!refusal) await ending.insist(await ending.stop())
      else if (hasFailed) await ending.giveUp()
    } else if (refusal === undefined) findOut()
    else {
      showToast(refusal || LANMSG.operateOk)
      if (!refusal) return become('on')
      whyNotStarted.value = refusal
      if (hasFailed) {
        state.value = 'failed'
        return void inquiry.start()
      }
      setOwn(false)
      void findEarlierStart()
    }
  }

  /** One that was given up may have worked late: then the PC refuses another. */
  async function findEarlierStart(): Promise<void> {
    const turn = turns
    const isKnown = await isKnownOnAir(liveSessionNo)
    if (turn !== turns || isLeft) return
    if (isKnown && pcSaid !== 'over') become('on')
    else forgetLive(liveSessionNo)
  }

  async function finish(): Promise<void> {
    timers.stop()
    inquiry.stop()
    isEnding = true
    const refusal = await loading.during(ending.stop())
    isEnding = false
    if (refusal === '' || (refusal && !isJustBegun())) pcSaid = 'over'
    if (isLeft) return ending.insist(refusal)
    if (refusal === '') {
      showToast(LANMSG.operateOk)
      become('off')
    } else if (refusal === undefined || isUnanswered()) findOut()
    // What has just begun the servers may still take for the live before, which has ended.
    else if (pcSaid !== 'begun') void look()
  }

  /** What the session tells when the page opens. */
  function take(session: LiveSession) {
    // The API server has yet to hear of it, or has never been told.
    if (isOwn() && !isOnAir(session) && machinesOf(liveSessionNo)?.isBegun) pcSaid = 'begun'
    state.value = mayBeOnAir(session, pcSaid) ? 'on' : 'off'
    if (isStartPlay.value) follow()
    else if (isOwn()) findOut()
    else followSession(session)
  }

  // The list of sessions, which the page leads back to, waits for what comes of them.
  const start = oneAtATime(() => followChange(begin()))
  const end = oneAtATime(() => followChange(finish()))

  return {
    /** On air, as far as anybody has told. */
    isStartPlay,
    /** A start or an end has had no answer, or nobody can be reached who knows. */
    isUnclear,
    /** It is over, and not by this page. */
    isEndedElsewhere: computed(() => state.value === 'ended elsewhere'),
    /** Stays until the next start: who stands before the camera by then has seen no notice. */
    whyNotStarted,
    take,
    /**
     * Whether it can begin. Another phone may have put it on air since: a second PC would take it too. Then the page shows that
     * live.
     */
    async mayBegin(session: LiveSession): Promise<boolean> {
      if (isStartPlay.value) return false
      followSession(session)
      if (isOnAir(session) && !machinesOf(liveSessionNo) && !(await isEndUnheard(session, pcSaid))) {
        inquiry.stop()
        setOwn(false)
        take(session)
        return false
      }
      whyNotStarted.value = await whyNoChannel(liveSessionNo)
      return !whyNotStarted.value
    },
    start,
    end,
    /** Before the page is left: what is on air, or may be, ends without being waited for. */
    leave() {
      if (isStartPlay.value || isUnanswered()) void end()
    },
  }
}
