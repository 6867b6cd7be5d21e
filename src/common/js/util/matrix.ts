import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { MatrixAccountGroup, MatrixAccountSetting, MatrixTask, MixCutTask } from '@/types/matrix'
import type { ReplyEnvelope } from '@/types/reply'
import { checkedSave, envelope, handOn, list } from './replies'

type Callback<T = unknown> = (reply: ReplyEnvelope<T>) => void

/** Hands on a success and the checks that the pages answer with a dialog. */
export async function saveMatrixEdit(body: object, callback?: Callback) {
  const reply = await checkedSave(API.video.matrix.update, body)
  if (reply) callback?.(reply)
  return reply
}

export function loadMatrixDetail(id: Segment, callback?: Callback<MixCutTask>) {
  return handOn(SERVICE.GETREQUEST<MixCutTask>(API.video.matrix.detail(id)), envelope, callback)
}

export function addMatrixShotVideo(taskId: Segment, shotId: Segment, body: object, callback?: Callback) {
  return handOn(SERVICE.POSTREQUEST(API.video.matrix.addShotVideo(taskId, shotId), body), envelope, callback)
}

/** The accounts of a task by platform, or flattened into one list in the same order. */
export function loadMatrixAccounts(
  taskId: Segment,
  flatten: true,
  callback?: (accounts: MatrixAccountSetting[]) => void,
): Promise<MatrixAccountSetting[] | undefined>
export function loadMatrixAccounts(
  taskId: Segment,
  flatten: false,
  callback?: (groups: MatrixAccountGroup[]) => void,
): Promise<MatrixAccountGroup[] | undefined>
export function loadMatrixAccounts(
  taskId: Segment,
  flatten: boolean,
  callback?: ((accounts: MatrixAccountSetting[]) => void) | ((groups: MatrixAccountGroup[]) => void),
): Promise<unknown> {
  return handOn(
    SERVICE.GETREQUEST<MatrixAccountGroup[]>(API.video.matrix.chooseAccount(taskId)),
    (reply) => (flatten ? list(reply).flatMap((group) => group.mixCutAccountList) : list(reply)),
    callback as (rows: unknown[]) => void,
  )
}

export function saveMatrixAccounts(
  taskId: Segment,
  body: { mixCutAccountList: object[] },
  callback?: Callback,
) {
  return handOn(SERVICE.POSTREQUEST(API.video.matrix.updateAccount(taskId), body), envelope, callback)
}

export function loadLearningMatrixDetail(id: Segment, callback?: Callback<MatrixTask>) {
  return handOn(
    SERVICE.POSTREQUEST<MatrixTask>(API.video.learningMatrix.other.detail(id)),
    envelope,
    callback,
  )
}

/** Callers judge every reply themselves, refusals included. */
export function saveLearningMatrixPublish(body: object, callback?: Callback) {
  return SERVICE.POSTREQUEST(API.video.learningMatrix.other.updatePublish, body, callback)
}
