import { computed, reactive, ref, watch } from 'vue'
import { usePolling } from '@/common/js/polling'
import { loadDefaultTitle, showToast } from '@/common/js/util'
import type { Act } from '@/common/js/work'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { loading } from '@/platform/notice'
import { scrollToTop, useAsk, useNavigation, usePage } from '@/platform/pages'
import { TitleKind } from '@/types/creation'
import {
  LearningMatrixStep,
  SourceParseStatus,
  type MatrixTask,
  type ParseProgress,
  type SourceParseRequest,
} from '@/types/learningMatrix'
import { MATRIX_TASKS } from '../way'
import { sourceByPicture } from './source'
import type { MatrixTaskDraft } from './task'

const { other, setCamera } = API.video.learningMatrix
const EVERY = 5000
const picture = 'static/common/tips-img.png'

const statusOf = (task?: MatrixTask) => Number(task?.sourceVideoParseStatus)
const isParsing = (task: MatrixTask) =>
  statusOf(task) === SourceParseStatus.waiting || statusOf(task) === SourceParseStatus.parsing

const PARSING: Act<MatrixTask> = {
  name: 'parsing',
  isUnderWay: isParsing,
  /** Tells what was found in a source, in whatever order, from what is found in the next one. */
  workOf: (task) =>
    task.sourceVideoParseStatus
      ? [task.sourceVideoParseStatus, ...(task.matrixTaskShotList ?? []).map(({ id }) => id).sort()].join()
      : '',
}

const percentOf = (progress?: ParseProgress) => Number.parseInt(String(progress), 10)
const isOver = (percent: number) => percent === -1 || percent >= 100

/**
 * Has the server take apart what a member hands in, and follows it: `ParsingDialogs` draws that, the task tells what came of
 * it. One that is being taken apart when its page opens is followed from then on.
 */
export function useParsing(task: MatrixTaskDraft) {
  const page = usePage()
  const { cutId = '' } = page.query
  const { replace } = useNavigation()
  const ask = useAsk()
  const percent = ref<number>()
  const isNaming = ref(false)
  const name = ref('')

  /** As far as the progress tells: it stands still or counts anew once another phone has given up the source. */
  const goesOn = (now: number) => !isOver(now) && !(now <= (percent.value ?? -1))

  const polling = usePolling<ParseProgress>({
    every: EVERY,
    isPersistent: true,
    async ask(options) {
      const quietly = { ...options, showLoading: false }
      const reply = await SERVICE.POSTREQUEST<ParseProgress>(other.getProgress(cutId), {}, quietly)
      if (reply?.code !== 0 || goesOn(percentOf(reply.data))) return reply
      // It has ended for the member once the page knows how.
      await task.load()
      return task.failure ? undefined : reply
    },
    take(progress) {
      const now = percentOf(progress)
      // The task can be a moment behind its progress.
      if (goesOn(now) || isParsing(task.data!)) {
        if (now >= 0) percent.value = now
        return true
      }
      void tell()
      return false
    },
  })

  function follow() {
    percent.value = undefined
    void polling.start()
  }

  /** What the member has to know of the source as it is now. */
  async function tell() {
    if (!task.data) return
    const { sourceVideoParseErrorInfo, sourceVideoLinkErrorInfo, splitResult } = task.data
    if (isParsing(task.data)) return follow()
    if (statusOf(task.data) === SourceParseStatus.failed) {
      const content = sourceVideoParseErrorInfo || sourceVideoLinkErrorInfo || '抱歉，解析失败了'
      await ask({ picture, content, confirmText: '请重新上传', showCancel: false })
      // The source is the first thing in its form, whose button the member can reach from anywhere.
      scrollToTop(page)
      return
    }
    if (statusOf(task.data) !== SourceParseStatus.parsed || Number(splitResult) !== 1) return
    const isByPicture = await ask({
      title: '解析结果',
      content: '原素材缺少有效文案，建议切换为按画面分镜解析模式',
      cancelText: '取消',
      confirmText: '切换',
    })
    if (isByPicture) await submit(sourceByPicture(task.data), true)
  }
  watch(
    () => task.data !== undefined,
    () => void tell(),
    { once: true },
  )

  async function submit(
    source: Omit<SourceParseRequest, 'id' | 'step'>,
    isParsedAlready = false,
  ): Promise<boolean> {
    const fields = { ...source, step: LearningMatrixStep.source }
    const { isTaken } = await task.begin({
      act: PARSING,
      shown: task.data,
      send: (_, options) =>
        task.save(fields, async (body) => {
          if (isParsedAlready) {
            const dropped = await SERVICE.POSTREQUEST(setCamera.reapply(cutId), {}, options)
            if (dropped?.code !== 0) return dropped
            // The form is there again should the next call fail, for another attempt in this way.
            task.data!.shotSplitConfig = source.shotSplitConfig
          }
          const request: SourceParseRequest = { ...body, id: Number(cutId) }
          const isBegun = SERVICE.POSTREQUEST(other.updateShot, request, { ...options, showLoading: false })
          return loading.during(isBegun, '解析中...')
        }),
    })
    if (isTaken) follow()
    if (isTaken || isParsedAlready) void task.load()
    return isTaken
  }

  const openList = () => replace('pages/video/index', MATRIX_TASKS)

  return reactive({
    /** Percent; missing until it is known. */
    percent,
    isFollowed: polling.isOn,
    isNaming,
    name,
    isParsed: computed(() => statusOf(task.data) === SourceParseStatus.parsed),
    submit,

    async cancel() {
      const isCancelled = (await SERVICE.POSTREQUEST(other.cancelParse(cutId), {}))?.code === 0
      if (isCancelled) {
        polling.stop()
        isNaming.value = false
        showToast('取消成功')
      }
      await task.load()
      // The server may have done it without an answer, or for another tab.
      if (isCancelled || task.failure || !task.data || isParsing(task.data)) return
      polling.stop()
      await tell()
    },

    /** The server goes on while the member does something else. A task needs a name to be found by. */
    async leave() {
      polling.stop()
      if (task.data?.title) return openList()
      isNaming.value = true
      const title = await loading.during(loadDefaultTitle(TitleKind.learningMatrix))
      // The member may have typed one meanwhile.
      if (!name.value) name.value = title ?? ''
    },
    async rename() {
      if (!name.value) return
      const send = (body: object) => SERVICE.POSTREQUEST(other.videoRename, { ...body, id: Number(cutId) })
      const reply = await task.save({ title: name.value }, send)
      // The member may wait again by now.
      if (reply?.code === 0 && isNaming.value) openList()
    },
    stay() {
      isNaming.value = false
      follow()
    },
  })
}

export type Parsing = ReturnType<typeof useParsing>
