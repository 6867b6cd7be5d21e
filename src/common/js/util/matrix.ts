import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { MatrixAccountGroup, MatrixTask, MixCutShotStuff, MixCutTask } from '@/types/matrix'
import { checkedSave, dataOf, list, record } from './replies'

/** Resolves with the reply of a success, or of a check that the pages answer with a dialog. */
export function saveMatrixEdit(body: object) {
  return checkedSave(API.video.matrix.update, body)
}

export function loadMatrixDetail(id: Segment) {
  return dataOf(SERVICE.GETREQUEST<MixCutTask>(API.video.matrix.detail(id)), record)
}

export function addMatrixShotVideo(
  taskId: Segment,
  shotId: Segment,
  body: { mixCutShotStuffList: MixCutShotStuff[] },
) {
  return SERVICE.POSTREQUEST(API.video.matrix.addShotVideo(taskId, shotId), body)
}

/** The accounts of a task, by platform. */
export function loadMatrixAccounts(taskId: Segment) {
  return dataOf(SERVICE.GETREQUEST<MatrixAccountGroup[]>(API.video.matrix.chooseAccount(taskId)), list)
}

export function saveMatrixAccounts(taskId: Segment, body: { mixCutAccountList: object[] }) {
  return SERVICE.POSTREQUEST(API.video.matrix.updateAccount(taskId), body)
}

export function loadLearningMatrixDetail(id: Segment, options?: CallOptions) {
  return dataOf(
    SERVICE.POSTREQUEST<MatrixTask>(API.video.learningMatrix.other.detail(id), {}, options),
    record,
  )
}

export function saveLearningMatrixPublish(body: object) {
  return SERVICE.POSTREQUEST(API.video.learningMatrix.other.updatePublish, body)
}
