import { computed, reactive, watch } from 'vue'
import { useLoaded } from '@/common/js/loaded'
import { loadMatrixAccounts, loadMatrixDetail } from '@/common/js/util'
import { usePublishForm } from '@/components/publishing/publishForm'
import { asPublishAccount } from '@/components/publishing/settings'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { onShow, useNavigation } from '@/platform/pages'
import { MixType, type MatrixAccountSetting } from '@/types/matrix'
import { useTaskPublishing } from '../../parts/matrixPublishing/taskPublishing'
import { requestOf } from './request'

/** The publication of all videos of a mix-cut task. Each showing loads its accounts anew; what the member has set stays. */
export function useMixCutPublication(cutId: string) {
  const { leave } = useNavigation()
  const { form, takeAccounts, publish } = usePublishForm(['matrix', cutId], leave)
  const { task, actOf, leadOn } = useTaskPublishing(MixType.mixCut, loadMatrixDetail, form)
  const rows = useLoaded<MatrixAccountSetting[]>([], (options) => loadMatrixAccounts(cutId, options))

  watch(
    () => rows.data,
    (all = []) => takeAccounts(all.map((row) => asPublishAccount(row, row.shortVideoAccountId))),
  )

  const load = () => Promise.all([rows.load(), task.load()])
  onShow(load)

  const isLoading = computed(() => !rows.data || !task.data)
  return reactive({
    form,
    isLoading,
    failure: computed(() => (isLoading.value ? (rows.failure ?? task.failure) : undefined)),
    load,
    async send(): Promise<void> {
      const { isTaken } = await publish(
        actOf((options) =>
          SERVICE.POSTREQUEST(API.video.matrix.updateNew, requestOf(cutId, form, rows.data ?? []), options),
        ),
      )
      if (isTaken) leadOn()
    },
  })
}
