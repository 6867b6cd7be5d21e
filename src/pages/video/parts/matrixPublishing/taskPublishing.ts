import { computed, watch } from 'vue'
import { LANMSG } from '@/app/store'
import { useLoaded } from '@/common/js/loaded'
import { newestPublication } from '@/common/js/publishPlatforms'
import type { Load } from '@/common/js/records'
import { showToast } from '@/common/js/util'
import { newestOf } from '@/common/js/work'
import type { useSentForm } from '@/components/publishing/sentForm'
import { NO_ACCOUNT, type CoverSettings } from '@/components/publishing/settings'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import { onShow, useNavigation, usePage } from '@/platform/pages'
import type { MatrixTask } from '@/types/learningMatrix'
import { ConfigStatus, MatrixTaskStatus, MixType, type MatrixAccountSetting } from '@/types/matrix'
import { CoverPicConfig, PublishType } from '@/types/publication'
import { MATRIX_TASKS } from '../way'

/** What publishing reads of a matrix task of either kind. */
interface PublishedTask extends Pick<MatrixTask, 'status' | 'publishType'> {
  configStatus?: number
  coverPicConfig?: CoverPicConfig | ''
  coverPic?: string
  /** The member's own, where the other is that of the source. */
  configCoverPic?: string
}

const { publishing, submitted } = MatrixTaskStatus

/** How far the publishing of a task is: nobody has said how, somebody has, its videos are on their way. */
function stageOf({ configStatus, status }: PublishedTask): number {
  if (Number(configStatus) !== ConfigStatus.done) return 0
  return [publishing, submitted].some((state) => state === String(status)) ? 2 : 1
}

/**
 * The task that the page's `cutId` names, whose videos are published all at once. They go to dozens of accounts: what became
 * of an attempt is read from the task. The cover that it has goes into `form`, until the member chooses another.
 */
export function useTaskPublishing<Task extends PublishedTask>(
  mixType: MixType,
  load: Load<Task>,
  loadAccounts: Load<MatrixAccountSetting[]>,
  form: CoverSettings,
) {
  const { cutId = '' } = usePage().query
  const { open, replace } = useNavigation()
  const task = useLoaded<Task>({} as Task, (options) => load(cutId, options))
  const accounts = useLoaded<MatrixAccountSetting[]>([], (options) => loadAccounts(cutId, options))
  const loadBoth = () => Promise.all([accounts.load(), task.load()])
  onShow(loadBoth)
  const isLoading = computed(() => !accounts.data || !task.data)
  const isInformationSkipped = useLoaded<boolean>(false, (options) =>
    SERVICE.GETREQUEST(API.video.learningMatrix.other.showConfig, {}, options),
  )
  void isInformationSkipped.load()

  watch(
    () => task.data,
    (data) => {
      if (form.coverPicConfig || !data?.coverPicConfig) return
      form.coverPicConfig = Number(data.coverPicConfig) as CoverPicConfig
      if (form.coverPicConfig === CoverPicConfig.own) form.coverPic = data.configCoverPic || data.coverPic
    },
  )

  const seeTasks = () => replace('pages/video/index', MATRIX_TASKS)

  function leadOn(): void {
    showToast(LANMSG.operateOk)
    newestPublication.value = { platform: accounts.data?.[0]?.platform }
    const isSelling = Number(task.data?.publishType) === PublishType.selling
    if (isSelling && !isInformationSkipped.data)
      open('pages/video/matrix/information/index', {
        mixCutId: cutId,
        mixType: mixType === MixType.learning ? mixType : undefined,
      })
    else seeTasks()
  }

  return {
    task,
    accounts,
    load: loadBoth,
    isLoading,
    failure: computed(() => (isLoading.value ? (accounts.failure ?? task.failure) : undefined)),

    /**
     * Publishes the videos by the way of their form, and leads on. `requestOf` is given the accounts with what is said and set
     * there by now; `writtenIn` tells what the member has set and said in it.
     */
    async publish<Request extends object>(
      publish: ReturnType<typeof useSentForm>['publish'],
      requestOf: (accounts: MatrixAccountSetting[]) => Request,
      writtenIn: (request: Request) => unknown,
      path: string,
    ): Promise<void> {
      const rows = await loading.during(newestOf(cutId, loadAccounts))
      if (!rows) return
      // They may have been given up on another phone.
      if (!rows.length) {
        showToast(NO_ACCOUNT)
        return accounts.load()
      }
      const request = requestOf(rows)
      let newest = task.data
      const act = {
        kind: `matrix ${mixType}`,
        subjects: [cutId],
        form: writtenIn(request),
        send: (options: CallOptions) => SERVICE.POSTREQUEST(path, request, options),
        state: () => String(stageOf(newest ?? {})),
        asksFirst: true,
        async isDone(before = String(stageOf(task.data ?? {}))) {
          newest = await newestOf(cutId, load)
          return newest && stageOf(newest) > Number(before)
        },
      }
      const { isTaken, isDeclined } = await publish(act, LANMSG.videoPage.historyListView)
      if (isTaken) leadOn()
      else if (isDeclined) seeTasks()
    },
  }
}
