import type { Route } from '@/app/pages'
import { MIX_CUT, sendInTurn } from '@/common/js/records'
import { shownSave } from '@/common/js/util/replies'
import { API } from '@/config/api'
import { MixCutStep, type MixCutTask } from '@/types/mixCut'
import { useRecord, type WorkDraft } from '../../parts/drafts'

/** The pages of the wizard, which a tap on its steps leads back to. */
export const STEP_PAGES: Partial<Record<MixCutStep, Route>> = {
  [MixCutStep.goods]: 'pages/video/matrix/setTakeGoods/index',
  [MixCutStep.accounts]: 'pages/video/matrix/accounts/index',
  [MixCutStep.shots]: 'pages/video/matrix/setCamera/index',
}

/** The mix-cut task that the page's `cutId` names, loaded anew with each showing. Each step saves its own fields. */
export const useMixCut = () => useRecord(MIX_CUT)

type StepFields = Partial<MixCutTask> & { step: MixCutStep }

/**
 * Saves a step of the task; answers whether the server has it, so that the next one can open. Fields that depend on what the
 * server has by then are told by a function.
 */
export async function saveStep(
  draft: WorkDraft<MixCutTask>,
  fields: StepFields | (() => StepFields),
  path: string = API.video.matrix.update,
): Promise<boolean> {
  const send = (told: StepFields) => shownSave(path, { id: draft.data!.id, ...told })
  return (await draft.save(fields, send))?.code === 0
}

/** The same for a page that needs nothing else of the task. */
export async function sendStep(cutId: string, step: MixCutStep): Promise<boolean> {
  const body = { id: Number(cutId), step }
  const reply = await sendInTurn(MIX_CUT, cutId, () => shownSave(API.video.matrix.update, body))
  return reply?.code === 0
}
