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
import { requestOf, writtenIn } from './request'

/** The publication of all videos of a mix-cut task. Each showing loads its accounts anew; what the member has set stays. */
export function useMixCutPublication(cutId: string) {
  const { leave } = useNavigation()
  const { form, takeAccounts, publish } = usePublishForm(['matrix', cutId], leave)
  const videos = useTaskPublishing(MixType.mixCut, loadMatrixDetail, form)
  const { task } = videos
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
    send(): Promise<void> {
      const request = requestOf(cutId, form, rows.data ?? [])
      return videos.publish(publish, writtenIn(request), (options) =>
        SERVICE.POSTREQUEST(API.video.matrix.updateNew, request, options),
      )
    },
  })
}
