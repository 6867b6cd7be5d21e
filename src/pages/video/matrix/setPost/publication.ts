import { reactive, watch } from 'vue'
import { loadMatrixAccounts, loadMatrixDetail } from '@/common/js/util'
import { usePublishForm } from '@/components/publishing/publishForm'
import { asPublishAccount } from '@/components/publishing/settings'
import { API } from '@/config/api'
import { useNavigation } from '@/platform/pages'
import { MixType } from '@/types/matrix'
import { useTaskPublishing } from '../../parts/matrixPublishing/taskPublishing'
import { requestOf, writtenIn } from './request'

/** The publication of all videos of a mix-cut task. Each showing loads its accounts anew; what the member has set stays. */
export function useMixCutPublication(cutId: string) {
  const { leave } = useNavigation()
  const { form, takeAccounts, publish } = usePublishForm(['matrix', cutId], leave)
  const videos = useTaskPublishing(MixType.mixCut, loadMatrixDetail, loadMatrixAccounts, form)
  const { accounts, isLoading, failure, load } = videos

  watch(
    () => accounts.data,
    (rows = []) => takeAccounts(rows.map((row) => asPublishAccount(row, row.shortVideoAccountId))),
  )

  return reactive({
    form,
    isLoading,
    failure,
    load,
    send: () =>
      videos.publish(
        publish,
        (rows) => requestOf(Number(cutId), form, rows),
        writtenIn,
        API.video.matrix.updateNew,
      ),
  })
}
