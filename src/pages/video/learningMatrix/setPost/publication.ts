import { computed, reactive } from 'vue'
import { useLoaded } from '@/common/js/loaded'
import { loadLearningMatrixAccounts, loadLearningMatrixDetail } from '@/common/js/util'
import { useSentForm } from '@/components/publishing/sentForm'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { onShow } from '@/platform/pages'
import { MixType, type MatrixAccountSetting } from '@/types/matrix'
import type { PrivacyEntry } from '@/types/privacy'
import { PublishTarget, PublishType } from '@/types/publication'
import { useTaskPublishing } from '../../parts/matrixPublishing/taskPublishing'
import { requestOf, sharedTime, type LearningSettings } from './request'

/** The publication of all videos of a learning matrix. Each showing loads its accounts anew; what the member has set stays. */
export function useLearningPublication(cutId: string) {
  const blank: LearningSettings = { publishTarget: PublishTarget.direct }
  const { form, publish } = useSentForm(['learningMatrix', cutId], blank)
  const { task, actOf, leadOn } = useTaskPublishing(MixType.learning, loadLearningMatrixDetail, form)
  const rows = useLoaded<MatrixAccountSetting[]>([], (options) => loadLearningMatrixAccounts(cutId, options))

  const load = () => Promise.all([rows.load(), task.load()])
  onShow(load)

  const isLoading = computed(() => !rows.data || !task.data)
  return reactive({
    form,
    isLoading,
    failure: computed(() => (isLoading.value ? (rows.failure ?? task.failure) : undefined)),
    load,
    isSelling: computed(() => Number(task.data?.publishType) === PublishType.selling),
    time: computed(() => sharedTime(form, rows.data ?? [])),
    hasAccounts: computed(() => !!rows.data?.length),

    /** For the privacy settings, which are written there. They stay the same when the rows are loaded anew. */
    entries: () => (rows.data ?? []).map((row) => ({ ...row, accountId: row.shortVideoAccountId })),

    async send(entries: (MatrixAccountSetting & PrivacyEntry)[]): Promise<void> {
      const request = requestOf(cutId, form, entries)
      const { isTaken } = await publish(
        actOf((options) => SERVICE.POSTREQUEST(API.video.learningMatrix.other.publishNew, request, options)),
      )
      if (isTaken) leadOn()
    },
  })
}
