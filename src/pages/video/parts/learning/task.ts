import { LEARNING_MATRIX } from '@/common/js/records'
import { sentTask } from '@/common/js/shotTypes'
import { deepClone } from '@/common/js/util'
import { shownSave } from '@/common/js/util/replies'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import type { MatrixTask, ShotRegenerateRequest } from '@/types/learningMatrix'
import { useSharedRecord } from '../drafts'
import type { Act } from '../work'
import { isSubmitted } from './ways'

const { other, setCamera } = API.video.learningMatrix

const pictureOf = ({ id, reGeneratorIndex }: ShotRegenerateRequest, task?: MatrixTask) =>
  task?.matrixTaskShotList?.find((shot) => shot.id === id)?.waitConfirmPicList?.[reGeneratorIndex]

/** The name under which pictures are drawn anew. */
export const REDRAWING = { name: 'redrawing' }

const redrawingOf = (request: ShotRegenerateRequest): Act<MatrixTask> => ({
  ...REDRAWING,
  isUnderWay: () => false,
  workOf: (task) => pictureOf(request, task)?.replacePic ?? '',
})

const send = (record: MatrixTask, options?: CallOptions) =>
  shownSave(setCamera.update, sentTask(record), options)

/**
 * The learning matrix that the page's query names, loaded anew with each showing. `data` is what the server gets: what only
 * the page shows stays out of it. What changes a shot by a way of its own, such as a switch, goes through `task.saveRow`.
 */
export function useMatrixTask() {
  const task = useSharedRecord(LEARNING_MATRIX)

  /**
   * Saves what was changed, in the background while the member works. Answers whether the server has the task as it
   * stands now. One that was submitted takes no changes any more.
   */
  const store = async (): Promise<boolean> =>
    isSubmitted(task.data) || task.saveChanges((record) => send(record, { showLoading: false }))

  async function isStored(): Promise<boolean> {
    if (!task.data) await task.load()
    return task.data !== undefined && store()
  }

  return Object.assign(task, {
    store,

    /** The same for who waits for it: it has to be so before another page changes the task, or has it made. */
    isStored: () => loading.during(isStored()),

    /** Saves what a step has chosen. Answers whether the server has it, so that the next page can open. */
    async saveStep(fields: Partial<MatrixTask>): Promise<boolean> {
      const { id, step } = task.data ?? {}
      const reply = await task.save({ id, step, ...fields }, (body) => shownSave(other.updatePublish, body))
      return reply?.code === 0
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
    async redraw(request: ShotRegenerateRequest): Promise<boolean> {
      const { isTaken, reply } = await task.begin({
        act: redrawingOf(request),
        shown: deepClone(task.data),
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
