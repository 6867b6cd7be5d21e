import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { MatrixTask } from '@/types/learningMatrix'
import type { MatrixAccountGroup, MatrixAccountSetting } from '@/types/matrix'
import type { MixCutShotStuff, MixCutTask } from '@/types/mixCut'
import type { ReplyEnvelope } from '@/types/reply'
import { checkedSave } from './replies'

// All of these give the whole reply, as `useLoaded` and its kin take it.

export function loadMatrixDetail(id: Segment, options?: CallOptions) {
  return SERVICE.GETREQUEST<MixCutTask>(API.video.matrix.detail(id), {}, options)
}

/** Resolves with the reply of a success, or of a check that the pages answer with a dialog. */
export function saveMatrixEdit(fields: Partial<MixCutTask>) {
  return checkedSave(API.video.matrix.update, fields)
}

export function addMatrixShotVideo(
  taskId: Segment,
  shotId: Segment,
  body: { mixCutShotStuffList: MixCutShotStuff[] },
  options?: CallOptions,
) {
  return SERVICE.POSTREQUEST(API.video.matrix.addShotVideo(taskId, shotId), body, options)
}

/** The accounts of a task, one platform after the other. */
export const loadMatrixAccounts = (taskId: Segment, options?: CallOptions) =>
  loadAccounts(API.video.matrix.chooseAccount(taskId), options)

export const loadLearningMatrixAccounts = (taskId: Segment, options?: CallOptions) =>
  loadAccounts(API.video.learningMatrix.other.accountSettings(taskId), options)

async function loadAccounts(
  path: string,
  options?: CallOptions,
): Promise<ReplyEnvelope<MatrixAccountSetting[]> | undefined> {
  const reply = await SERVICE.GETREQUEST<MatrixAccountGroup[]>(path, {}, options)
  return (
    reply && { ...reply, data: (reply.data ?? []).flatMap(({ mixCutAccountList = [] }) => mixCutAccountList) }
  )
}

export function saveMatrixAccounts(taskId: Segment, accounts: Partial<MatrixAccountSetting>[]) {
  const mixCutAccountList = accounts.map((account) => ({ ...account, mixCutId: Number(taskId) }))
  return SERVICE.POSTREQUEST(API.video.matrix.updateAccount(taskId), { mixCutAccountList })
}

export function saveLearningMatrixAccounts(taskId: Segment, matrixTaskAccountList: MatrixAccountSetting[]) {
  const path = API.video.learningMatrix.other.updateAccount(taskId)
  return SERVICE.POSTREQUEST(path, { id: Number(taskId), matrixTaskAccountList })
}

export function loadLearningMatrixDetail(id: Segment, options?: CallOptions) {
  return SERVICE.POSTREQUEST<MatrixTask>(API.video.learningMatrix.other.detail(id), {}, options)
}
