import type { Route } from '@/app/pages'
import { MIX_CUT } from '@/common/js/records'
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

/** Saves a step of the task; answers whether the server has it, so that the next one can open. */
export async function saveStep(
  draft: WorkDraft<MixCutTask>,
  fields: StepFields,
  path?: string,
): Promise<boolean> {
  const reply = await draft.save({ id: draft.data?.id, ...fields }, (body) => sendStep(body, path))
  return reply?.success === true
}

/** The same for a step that needs nothing else of the task. */
export const sendStep = (fields: StepFields, path: string = API.video.matrix.update) =>
  shownSave(path, fields)
