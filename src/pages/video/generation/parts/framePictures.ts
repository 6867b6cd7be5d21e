import { onUnmounted, reactive } from 'vue'
import { usePolling } from '@/common/js/polling'
import type { RecordKind } from '@/common/js/records'
import { withoutSignature } from '@/common/js/util'
import { settleWork, useWork, type Act } from '@/common/js/work'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { FramePictureTask } from '@/types/video'

const EVERY = 3000

type Latest = Partial<FramePictureTask>

/** The member's latest pictures; none before the first. */
async function loadLatest(options: CallOptions) {
  const reply = await SERVICE.POSTREQUEST<Latest>(API.video.generation.queryGenerator, {}, options)
  return reply && { ...reply, data: reply.data ?? {} }
}

const LATEST: RecordKind<Latest> = { name: 'frame pictures', load: (_, options) => loadLatest(options) }
const LATEST_ID = 'latest'

const isDone = ({ rate }: Latest) => Number(rate) === 100
const isDrawing = (latest: Latest) => !!latest.imgUrl?.length && !isDone(latest)

const drawingOf = (prompt: string): Act<Latest> => ({
  name: 'drawing',
  isUnderWay: (latest) => latest.prompt === prompt && isDrawing(latest),
  workOf: (latest) => (latest.prompt === prompt ? (latest.imgUrl ?? []).map(withoutSignature).join() : ''),
})

const nothingDrawn = (prompt = '') => ({
  state: 'asking' as 'asking' | 'drawing' | 'drawn',
  task: { count: 4, imgUrl: [], prompt } as FramePictureTask,
  /** The address of the picture that the member would take. */
  chosen: '',
})

/**
 * Pictures that AI draws after a prompt. The server knows the latest ones that a member has asked for: those still being
 * drawn are gone on with, finished ones are not offered again.
 */
export function useFramePictures() {
  const begin = useWork(LATEST, LATEST_ID)
  let isClosed = false
  onUnmounted(() => (isClosed = true))
  const polling = usePolling<Latest>({
    every: EVERY,
    ask: loadLatest,
    take(latest = {}) {
      if (pictures.state === 'asking') {
        // Who has begun to type wants something else.
        if (!isDrawing(latest) || pictures.task.prompt) return false
        pictures.state = 'drawing'
      }
      Object.assign(pictures.task, latest)
      if (isDone(latest)) {
        pictures.state = 'drawn'
        settleWork(drawingOf(pictures.task.prompt), LATEST, LATEST_ID, latest)
      }
      return !isDone(latest)
    },
  })

  const pictures = reactive({
    ...nothingDrawn(),
    failure: polling.failure,
    /** Asks the server how far they are, until they are done. */
    follow: polling.start,
    async draw() {
      const task = { ...pictures.task, imgUrl: [] }
      const { isTaken } = await begin({
        act: drawingOf(task.prompt),
        send: (_, options) => SERVICE.POSTREQUEST(API.video.generation.submitGenerator, task, options),
        shown: pictures.state === 'drawn' ? pictures.task : undefined,
        isWanted: () => !isClosed,
      })
      if (!isTaken) return
      Object.assign(pictures, nothingDrawn(task.prompt), { state: 'drawing' })
      await pictures.follow()
    },
    /** Back to the prompt. The server may draw on, but nobody waits for it. */
    ask() {
      polling.stop()
      Object.assign(pictures, nothingDrawn(pictures.task.prompt))
    },
  })
  void pictures.follow()
  return pictures
}
