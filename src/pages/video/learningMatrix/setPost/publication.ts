import { computed, reactive, watch } from 'vue'
import { useLoaded, type Failure } from '@/common/js/loaded'
import { loadLearningMatrixAccounts, loadLearningMatrixDetail, showToast } from '@/common/js/util'
import { useSentForm } from '@/components/publishing/sentForm'
import { NO_ACCOUNT } from '@/components/publishing/settings'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { loading } from '@/platform/notice'
import { onShow } from '@/platform/pages'
import { MixType, type MatrixAccountSetting } from '@/types/matrix'
import type { PrivacyEntry } from '@/types/privacy'
import { PublishTarget, PublishType } from '@/types/publication'
import { useTaskPublishing } from '../../parts/matrixPublishing/taskPublishing'
import { newestOf } from '../../parts/work'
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
  const videos = useTaskPublishing(MixType.learning, loadLearningMatrixDetail, form)
  const { task } = videos
  const rows = useLoaded<MatrixAccountSetting[]>([], (options) => loadLearningMatrixAccounts(cutId, options))

  watch(
    () => rows.data,
    (all = []) => {
      const known = (row: MatrixAccountSetting) => form.accounts.find(({ id }) => id === row.id)
      form.accounts = all.map((row) => Object.assign(known(row) ?? {}, entryOf(row)))
    },
  )

  const load = () => Promise.all([rows.load(), task.load()])
  onShow(load)

  const isLoading = computed(() => !rows.data || !task.data)
  return reactive({
    form,
    isLoading,
    failure: computed((): Failure | undefined => {
      if (!cutId) return 'nothing'
      return isLoading.value ? (rows.failure ?? task.failure) : undefined
    }),
    load,
    isSelling: computed(() => Number(task.data?.publishType) === PublishType.selling),
    time: computed(() => sharedTime(form, rows.data ?? [])),
    hasAccounts: computed(() => !!rows.data?.length),

    async send(): Promise<void> {
      // They bring along what is said on each, which may have been written since the page has loaded them.
      const newest = await loading.during(newestOf(cutId, loadLearningMatrixAccounts))
      if (!newest) return
      // They may have been given up on another phone.
      if (!newest.length) {
        showToast(NO_ACCOUNT)
        return rows.load()
      }
      const request = requestOf(cutId, form, newest)
      await videos.publish(publish, writtenIn(request), (options) =>
        SERVICE.POSTREQUEST(API.video.learningMatrix.other.publishNew, request, options),
      )
    },
  })
}
