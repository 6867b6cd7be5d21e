import { deepClone, loadLearningMatrixDetail } from '@/common/js/util'
import { shownSave } from '@/common/js/util/replies'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { allAnswered, followChange } from '@/config/service/changes'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import { isOnTop, onHide, onShow, usePage } from '@/platform/pages'
import { runtime } from '@/platform/shell'
import type { MatrixTask, ShotRegenerateRequest } from '@/types/learningMatrix'
import { useRecord, useStoring } from '../drafts'
import { mayHaveWorked } from '../work'

const { other, setCamera } = API.video.learningMatrix

const pictureOf = ({ id, reGeneratorIndex }: ShotRegenerateRequest, task?: MatrixTask) =>
  task?.matrixTaskShotList?.find((shot) => shot.id === id)?.waitConfirmPicList?.[reGeneratorIndex]

/**
 * The learning matrix that the page's query names, loaded anew with each showing, and the one way to save it: one save goes
 * out after the other, none before the task has come, and what is unsaved outlives a reload. `data` is what the server gets:
 * what only the page shows stays out of it.
 *
 * What changes the task by a way of its own, such as a switch of a shot, goes through `task.save({}, send)`.
 */
export function useMatrixTask(written?: () => Partial<MatrixTask>) {
  const task = useRecord(loadLearningMatrixDetail, written)
  const quietly = { showLoading: false }
  let storing: Promise<boolean> | undefined
  let isRedrawing = false
  /** The record has the pictures that were there then. */
  let picturesOf = Date.now()

  const hasOldPictures = () =>
    !isRedrawing && task.data !== undefined && mayHaveWorked(task.data.id, picturesOf)

  /** All else stays as the member has it. Answers whether the record has the pictures of now. */
  async function takeNewPictures(): Promise<boolean> {
    const now = Date.now()
    const reply = await loadLearningMatrixDetail(task.data!.id, { ...quietly, isChange: false })
    if (reply?.code !== 0) return false
    if (!isRedrawing) takePictures(reply.data)
    picturesOf = now
    return true
  }

  async function send(fields: Partial<MatrixTask>, options?: CallOptions): Promise<boolean> {
    const save = (record: MatrixTask) => shownSave(setCamera.update, record, options)
    return (await task.saveWhole(fields, save, options))?.code === 0
  }

  async function sendWhole(fields: Partial<MatrixTask>, options?: CallOptions): Promise<boolean> {
    // Without its last news, the record may lack what another page has put into it.
    if (task.failure) await (options ? task.load() : loading.during(task.load()))
    if (task.failure) return false
    if (!hasOldPictures()) return send(fields, options)
    // The next page waits for all of it.
    const sent = followChange(takeNewPictures().then((isNew) => isNew && send(fields, options)))
    return options ? sent : loading.during(sent)
  }

  async function storeChanges(): Promise<boolean> {
    while (task.isChanged()) if (!(await sendWhole({}, quietly))) return false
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

  /** Takes over what has been redrawn. All else in the shots the member may have changed meanwhile. */
  function takePictures(record?: MatrixTask) {
    task.take(record)
    for (const shot of task.data!.matrixTaskShotList ?? []) {
      const pictures = record?.matrixTaskShotList?.find(({ id }) => id === shot.id)?.waitConfirmPicList
      if (pictures) shot.waitConfirmPicList = deepClone(pictures)
    }
  }

  /** What came of a request for a new picture. Its answer tells only where that lies, and may be lost. */
  async function takeRedrawn(request: ShotRegenerateRequest, replacePic?: string) {
    const reply = await loadLearningMatrixDetail(task.data!.id, { ...quietly, isChange: false })
    if (reply?.code === 0) takePictures(reply.data)
    else if (replacePic) Object.assign(pictureOf(request, task.data) ?? {}, { replacePic })
  }

  return Object.assign(task, {
    store,
    takeNewPictures,

    /** The same for who waits for it: it has to be so before another page changes the task. */
    isStored: () => loading.during(store()),

    /** Saves what a step has chosen. Answers whether the server has it, so that the next page can open. */
    async saveStep(fields: Partial<MatrixTask>): Promise<boolean> {
      const send = (body: object) => shownSave(other.updatePublish, body)
      const { id, step } = task.data ?? {}
      return (await task.save({ id, step, ...fields }, send))?.code === 0
    },

    /** The same for the whole task, with all that was changed in it. */
    saveAll: (fields: Partial<MatrixTask>) => sendWhole(fields),

    /**
     * Has a picture drawn anew, once. No save goes out until it is here, or it would bring back the old one. Answers
     * whether it is another one now.
     */
    async redraw(request: ShotRegenerateRequest): Promise<boolean> {
      isRedrawing = true
      const { isTaken, reply, record } = await task.begin({
        shown: deepClone(task.data),
        isUnderWay: () => false,
        workOf: (known) => pictureOf(request, known)?.replacePic ?? '',
        send: (_, options) =>
          task.save({}, async () => {
            const answer = await SERVICE.POSTREQUEST<string>(setCamera.resubmitShot, request, options)
            if (!answer?.code) await takeRedrawn(request, answer?.data)
            return answer
          }),
      })
      // It was there already, from an attempt whose answer was lost or from another tab.
      if (isTaken && !reply) takePictures(record)
      isRedrawing = false
      if (isTaken) picturesOf = Date.now()
      return isTaken
    },
  })
}

export type MatrixTaskDraft = ReturnType<typeof useMatrixTask>

/**
 * For a page that saves the whole task while the member works on it, and once more when it is left. Pages above change the
 * task too: it takes no taps until their news have come, or the next save would take that back.
 */
export function useWholeTask(task: MatrixTaskDraft, store = task.store): void {
  const page = usePage()
  let wasCovered = false
  useStoring(task, store)
  // A page in a frame is the only one there; those of the app cover it.
  onHide(() => (wasCovered = runtime() === 'embedded' || !isOnTop(page)))
  onShow(() => wasCovered && void loading.during(allAnswered().then(() => task.news)))
}
