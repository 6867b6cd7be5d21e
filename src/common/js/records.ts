import type { Segment } from '@/config/api/path'
import type { CallOptions } from '@/config/service/reply'
import type { ReplyEnvelope } from '@/types/reply'
import { queueOf, queueSave } from './saveQueue'
import {
  loadAigcDetail,
  loadAigcImageDetail,
  loadLearningMatrixDetail,
  loadMatrixDetail,
  loadVideoDetail,
} from './util'
import type { MatrixTask } from '@/types/learningMatrix'
import type { MixCutTask } from '@/types/mixCut'
import type { AigcTask, AiImageTask, DigitalVideo } from '@/types/video'

export type Load<T> = (id: Segment, options: CallOptions) => Promise<ReplyEnvelope<T> | undefined>

/** A kind of record that members fill and AI works on. Records of two kinds may have the same id. */
export interface RecordKind<T> {
  name: string
  load: Load<T>
}

/** These two are one record, as the pages of the classic wizard see it and as those of videos made by AI do. */
export const DIGITAL_VIDEO: RecordKind<DigitalVideo> = { name: 'video', load: loadVideoDetail }
export const AIGC_VIDEO: RecordKind<AigcTask> = { name: 'video', load: loadAigcDetail }
export const PICTURES: RecordKind<AiImageTask> = { name: 'pictures', load: loadAigcImageDetail }
export const MIX_CUT: RecordKind<MixCutTask> = { name: 'mix-cut', load: loadMatrixDetail }
export const LEARNING_MATRIX: RecordKind<MatrixTask> = {
  name: 'learning matrix',
  load: loadLearningMatrixDetail,
}

/**
 * Sends what changes a record beside its drafts, such as the accounts of a task: once earlier saves of it have ended.
 */
export const sendInTurn = <Reply>(
  { name }: Pick<RecordKind<unknown>, 'name'>,
  id: Segment,
  send: () => Promise<Reply>,
): Promise<Reply | undefined> => queueSave(queueOf(name, id), send)

/**
 * Changes a record that another page works on, and that the server takes only whole: as it has it by then. Nothing is sent
 * where `change` gives nothing.
 */
export function changeRecord<T>(
  kind: RecordKind<T>,
  id: Segment,
  change: (newest: T) => T | undefined,
  send: (record: T) => Promise<ReplyEnvelope | undefined>,
): Promise<ReplyEnvelope | undefined> {
  return sendInTurn(kind, id, async () => {
    const newest = await kind.load(id, { isChange: false })
    const changed = newest?.code === 0 && newest.data && change(newest.data)
    return changed ? send(changed) : newest
  })
}
