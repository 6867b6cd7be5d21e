import { reactive } from 'vue'
import type { useTimers } from '@/common/js/timers'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { cloudPhone } from '@/platform/cloudPhone'
import { sleep } from '@/platform/sleep'
import type { MemberTaskProcess, StartedTask, TaskConfig, TaskReport, TaskStart } from '@/types/home'

const COMPLETED = 2
const ENDED_EARLY = 3

const START_ATTEMPTS = 30
const ATTEMPT_PAUSE = 2000
/** Seconds in which the opening progress fills. */
const OPENING_TIME = 120
/** Milliseconds that leaving waits for the server to hear of it. */
const LEAVING_TIME = 3000

type Timers = Pick<ReturnType<typeof useTimers>, 'after' | 'every' | 'stop'>

/**
 * One run of a warm-up task: waits until the server hands out a cloud phone, counts the time down and reports how the
 * run ended.
 */
export function createDrill({ after, every, stop }: Timers) {
  let account: MemberTaskProcess
  let id: number | undefined
  let cloudPhoneId: string | undefined
  let timeNumber = START_ATTEMPTS

  const drill = reactive({
    /** `busy`: the server has no phone to spare, or does not answer. */
    state: 'opening' as 'opening' | 'busy' | 'running' | 'done',
    detailObj: undefined as TaskConfig | undefined,
    /** Opening progress. */
    percent: 0,
    /** Seconds left. */
    djsTime: 0,
    /** The screen of the phone. */
    url: '',

    async start(chosen: MemberTaskProcess): Promise<void> {
      account = chosen
      const reply = await SERVICE.GETREQUEST<TaskConfig>(API.home.getTaskConfig, {}, { showLoading: false })
      if (reply?.code !== 0 || !reply.data) {
        drill.state = 'busy'
        return
      }
      drill.detailObj = reply.data
      drill.djsTime = 60 * reply.data.searchTime
      openInterval()
      await saveMemberTask()
    },

    /** Answers whether the server counts the day. */
    async complete(): Promise<boolean> {
      if (id !== undefined) {
        const reply = await report(COMPLETED)
        if (reply?.code !== 0) return false
        id = undefined
      }
      return true
    },

    /** Ends the run on the server. The countdown stops when the server has heard of it. */
    async endEarly(): Promise<void> {
      if (await report(ENDED_EARLY)) stop()
    },

    /** The app was left for a moment, perhaps for good: the server hears of it, the run goes on. */
    async leaveForNow(): Promise<void> {
      await report(ENDED_EARLY)
    },

    /** As `endEarly`, but does not wait for a server that does not answer. */
    async leave(): Promise<void> {
      // No timer of the drill, since the first report that is answered stops those.
      await Promise.race([drill.endEarly(), sleep(LEAVING_TIME)])
      cloudPhoneId = undefined
    },
  })

  function openInterval() {
    let percentTime = OPENING_TIME
    const ticker = every(1000, () => {
      if (percentTime <= 0) {
        drill.percent = 98
        stop(ticker)
        return
      }
      percentTime -= 1
      drill.percent = Math.round((drill.percent + 0.825) * 100) / 100
    })
  }

  async function saveMemberTask(): Promise<void> {
    const body: TaskStart = {
      shortVideoAccountId: account.shortVideoAccountId,
      status: 1,
      type: 1,
      aliveTime: drill.detailObj?.searchTime ?? 0,
      cloudPhoneId: cloudPhoneId ?? null,
    }
    // An attempt can take long, and the member must be able to leave meanwhile: nothing waits for it.
    const reply = await SERVICE.POSTTIMEREQUEST<StartedTask>(API.home.saveMemberTask, body, {
      showLoading: false,
      isChange: false,
    })
    timeNumber -= 1
    const url = reply?.data?.url
    id = reply?.data?.id
    if (reply?.code === 0 && url && cloudPhone.canShow(url)) run(url)
    else if (reply?.code === 0 && !url && timeNumber > 0) {
      cloudPhoneId = reply.data?.cloudPhoneId
      after(ATTEMPT_PAUSE, () => void saveMemberTask())
    } else {
      stop()
      drill.state = 'busy'
    }
  }

  function run(url: string) {
    stop()
    drill.percent = 99
    drill.url = url
    drill.state = 'running'
    // By the clock: a system that lets the app sleep stops its timers.
    const end = Date.now() + drill.djsTime * 1000
    const countdown = every(1000, () => {
      drill.djsTime = Math.max(0, Math.round((end - Date.now()) / 1000))
      if (drill.djsTime > 0) return
      stop(countdown)
      drill.state = 'done'
    })
  }

  function report(status: TaskReport['status']) {
    const { searchTime = 0 } = drill.detailObj ?? {}
    const seconds = 60 * searchTime - drill.djsTime
    const isCompleted = status === COMPLETED
    const body: TaskReport = {
      // A run that has had its time did not end early, even where its completion could not be reported.
      id: (isCompleted || drill.state !== 'done' ? id : undefined) ?? null,
      cloudPhoneId: cloudPhoneId ?? null,
      status,
      taskLifetime: isCompleted ? searchTime : Math.floor(seconds / 60),
    }
    // Nobody waits for the report of a run that ended early: the member is on the way out.
    const options = { showLoading: isCompleted, isChange: isCompleted }
    return SERVICE.POSTREQUEST(API.home.updateMemberTask, body, options)
  }

  return drill
}
