import { LEARNING_MATRIX } from '@/common/js/records'
import { deepClone } from '@/common/js/util'
import { shownSave } from '@/common/js/util/replies'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import type { MatrixTask, ShotRegenerateRequest } from '@/types/learningMatrix'
import { useSharedRecord } from '../drafts'
import type { Act } from '../work'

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

/**
 * The learning matrix that the page's query names, loaded anew with each showing. `data` is what the server gets: what only
 * the page shows stays out of it. What changes a shot by a way of its own, such as a switch, goes through `task.saveRow`.
 */
export function useMatrixTask() {
  const task = useSharedRecord(LEARNING_MATRIX)
  const quietly = { showLoading: false }
  let storing: Promise<boolean> | undefined
  let sentAs = (record: MatrixTask) => record

  const { saveWhole: sendWhole } = task
  const saveWhole: typeof sendWhole = (fields, send, options) => {
    const answer = sendWhole(fields, (record) => send(sentAs(record)), options)
    return options?.showLoading === false ? answer : loading.during(answer)
  }

  async function isSaved(
    fields: Partial<MatrixTask>,
    options?: CallOptions,
    isComplete = () => true,
  ): Promise<boolean> {
    const send = async (record: MatrixTask) =>
      isComplete() ? shownSave(setCamera.update, record, options) : undefined
    return (await saveWhole(fields, send, options))?.code === 0
  }

  async function storeChanges(): Promise<boolean> {
    while (task.isChanged()) if (!(await isSaved({}, quietly))) return false
    return true
  }

  /**
   * Saves what was changed, in the background while the member works on. Answers whether the server has the task as it
   * stands now.
   */
  function store(): Promise<boolean> {
    storing ??= storeChanges().finally(() => (storing = undefined))
    return storing
  }

  return Object.assign(task, {
    saveWhole,
    store,

    /** The same for who waits for it: it has to be so before another page changes the task. */
    isStored: () => loading.during(store()),

    /** For a page that has the record in another way than the server is to get it. */
    sendAs: (way: typeof sentAs) => (sentAs = way),

    /** Saves what a step has chosen. Answers whether the server has it, so that the next page can open. */
    async saveStep(fields: Partial<MatrixTask>): Promise<boolean> {
      const send = (body: object) => shownSave(other.updatePublish, body)
      const { id, step } = task.data ?? {}
      return (await task.save({ id, step, ...fields }, send))?.code === 0
    },

    /**
     * The same for the whole task, with all that was changed in it, unless something that the next step needs has gone on
     * another phone meanwhile.
     */
    saveAll: (fields: Partial<MatrixTask>, isComplete?: () => boolean) =>
      isSaved(fields, undefined, isComplete),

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
