import { useSharedDraft, type Draft } from '@/common/js/draft'
import { failureText, type Failure } from '@/common/js/loaded'
import { LEARNING_MATRIX } from '@/common/js/records'
import { sentTask } from '@/common/js/shotTypes'
import { deepClone, showToast, withoutSignature } from '@/common/js/util'
import { shownSave } from '@/common/js/util/replies'
import type { Act } from '@/common/js/work'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import { onShow, useNavigation, usePage } from '@/platform/pages'
import type { MatrixTask, ShotRegenerateRequest } from '@/types/learningMatrix'
import { useSharedRecord, whenShown } from '../drafts'
import { isSubmitted } from './ways'

const { other, setCamera } = API.video.learningMatrix

const pictureOf = ({ id, reGeneratorIndex }: ShotRegenerateRequest, task?: MatrixTask) =>
  task?.matrixTaskShotList?.find((shot) => shot.id === id)?.waitConfirmPicList?.[reGeneratorIndex]

/** The name under which pictures are drawn anew. */
export const REDRAWING = { name: 'redrawing' }

const redrawingOf = (request: ShotRegenerateRequest): Act<MatrixTask> => ({
  ...REDRAWING,
  isUnderWay: () => false,
  workOf: (task) => withoutSignature(pictureOf(request, task)?.replacePic),
})

const send = (record: MatrixTask, options?: CallOptions) =>
  shownSave(setCamera.update, sentTask(record), options)

/** Sends what is changed in a task, in the background. One that was submitted takes no changes any more. */
const storing = (task: Draft<MatrixTask>) => async () =>
  isSubmitted(task.data) ? undefined : task.saveChanges((record) => send(record, { showLoading: false }))

/**
 * For the page around a frame, which works on what the server has: what a page above it could not save goes out before the
 * frame is shown again.
 */
export function useTaskBeneath(): void {
  const { id = '' } = usePage().query
  const { name, load } = LEARNING_MATRIX
  onShow(storing(useSharedDraft([name, id], (options) => load(id, options))))
}

/**
 * The learning matrix that the page's query names, loaded anew with each showing. `data` is what the server gets: what only
 * the page shows stays out of it. What changes a shot by a way of its own, such as a switch, goes through `task.saveRow`.
 */
export function useMatrixTask() {
  const task = useSharedRecord(LEARNING_MATRIX)
  const saveChanges = storing(task)

  async function loadAndSave(): Promise<Failure | undefined> {
    // On a weak line the record takes long to come: one load is enough.
    if (!task.data) await task.news
    if (!task.data) await task.load()
    if (task.data) return saveChanges()
    const { failure = 'lost' } = task
    showToast(failureText(failure))
    return failure
  }

  /**
   * For who waits for it: why the server does not have the task as the member has left it, if so. No page may have its videos
   * made then.
   */
  const whyUnsaved = () => loading.during(loadAndSave())

  return Object.assign(task, {
    whyUnsaved,

    /** Answers whether it has, which it must before a page changes the task that works on the server's alone. */
    isStored: async () => !(await whyUnsaved()),

    /** The same in the background, while the member works. */
    store: async () => !(await saveChanges()),

    /**
     * Saves what a step has chosen. Answers whether the server has it, so that the next page can open. Fields that depend on
     * what the server has by then are told by a function.
     */
    async saveStep(fields: Partial<MatrixTask> | (() => Partial<MatrixTask>)): Promise<boolean> {
      const send = (told: Partial<MatrixTask>) =>
        shownSave(other.updatePublish, { id: task.data!.id, ...told })
      return (await task.save(fields, send))?.code === 0
    },

    /**
     * The same for the whole task, with all that was changed in it, unless something that the next step needs has gone on
     * another phone meanwhile.
     */
    async saveAll(fields: Partial<MatrixTask>, isComplete: () => boolean = () => true): Promise<boolean> {
      const reply = await task.saveWhole(() => (isComplete() ? fields : undefined), send)
      return reply?.code === 0
    },

    /**
     * Has a picture drawn anew, once. No save goes out until it is here, or it would bring back the old one. Answers
     * whether it is another one now.
     */
    async redraw(request: ShotRegenerateRequest, isWanted?: () => boolean): Promise<boolean> {
      const { isTaken, reply } = await task.begin({
        act: redrawingOf(request),
        shown: deepClone(task.data),
        isWanted,
        send: (_, options) =>
          task.save({}, async () => {
            const answer = await SERVICE.POSTREQUEST<string>(setCamera.resubmitShot, request, options)
            if (answer?.code === 0 && !(await task.takeNews()) && answer.data)
              Object.assign(pictureOf(request, task.data) ?? {}, { replacePic: answer.data })
            return answer
          }),
      })
      // It was there already, from an attempt whose answer was lost or from another tab.
      if (isTaken && !reply) await task.takeNews()
      return isTaken
    },
  })
}

export type MatrixTaskDraft = ReturnType<typeof useMatrixTask>

/**
 * For the pages on which a member makes a task: one that was submitted, perhaps on another phone, leads to its videos. Gives what
 * tells whether it takes changes still.
 */
export function useWayToVideos(task: MatrixTaskDraft): () => Promise<boolean> {
  const { replace } = useNavigation()
  whenShown(
    () => isSubmitted(task.data),
    () => replace('pages/video/learningMatrix/detail/index', { cutId: task.data!.id }),
  )
  return async () => (await task.takeNews()) && !isSubmitted(task.data)
}
