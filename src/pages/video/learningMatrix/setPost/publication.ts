import { computed, reactive, watch } from 'vue'
import type { Failure } from '@/common/js/loaded'
import { loadLearningMatrixAccounts, loadLearningMatrixDetail } from '@/common/js/util'
import { useSentForm } from '@/components/publishing/sentForm'
import { API } from '@/config/api'
import { MixType, type MatrixAccountSetting } from '@/types/matrix'
import type { PrivacyEntry } from '@/types/privacy'
import { PublishTarget, PublishType } from '@/types/publication'
import { useTaskPublishing } from '../../parts/matrixPublishing/taskPublishing'
import { requestOf, writtenIn, sharedTime, type LearningSettings } from './request'

/** An account as the privacy settings know it. */
const entryOf = (row: MatrixAccountSetting): PrivacyEntry => {
  const { id, shortVideoAccountId: accountId, platform, nickName, siteName, lastLanguageName } = row
  return { id, accountId, platform, nickName, siteName, lastLanguageName }
}

/** The publication of all videos of a learning matrix. Each showing loads its accounts anew; what the member has set stays. */
export function useLearningPublication(cutId: string) {
  const blank: LearningSettings = { publishTarget: PublishTarget.direct, accounts: [] }
  const { form, publish } = useSentForm(['learningMatrix', cutId], blank)
  const { publishNew } = API.video.learningMatrix.other
  const videos = useTaskPublishing(
    MixType.learning,
    loadLearningMatrixDetail,
    loadLearningMatrixAccounts,
    form,
  )
  const { accounts, task, isLoading, failure, load } = videos

  watch(
    () => accounts.data,
    (rows = []) => {
      const known = (row: MatrixAccountSetting) => form.accounts.find(({ id }) => id === row.id)
      form.accounts = rows.map((row) => Object.assign(known(row) ?? {}, entryOf(row)))
    },
  )

  return reactive({
    form,
    isLoading,
    failure: computed((): Failure | undefined => (cutId ? failure.value : 'nothing')),
    load,
    isSelling: computed(() => Number(task.data?.publishType) === PublishType.selling),
    time: computed(() => sharedTime(form, accounts.data ?? [])),
    hasAccounts: computed(() => !!accounts.data?.length),
    send: () =>
      videos.publish(publish, (rows) => requestOf(Number(cutId), form, rows), writtenIn, publishNew),
  })
}
