import { watch } from 'vue'
import { LANMSG } from '@/app/store'
import { useLoaded } from '@/common/js/loaded'
import type { useOnce } from '@/common/js/once'
import { showToast } from '@/common/js/util'
import type { CoverSettings } from '@/components/publishing/settings'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { useNavigation, usePage } from '@/platform/pages'
import type { MatrixTask } from '@/types/learningMatrix'
import { ConfigStatus, MatrixTaskStatus, MixType } from '@/types/matrix'
import { CoverPicConfig, PublishType } from '@/types/publication'
import type { ReplyEnvelope } from '@/types/reply'
import { MATRIX_TASKS } from '../way'
import type { Load } from '@/common/js/records'
import { newestOf } from '../work'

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
  form: CoverSettings,
) {
  const { cutId = '' } = usePage().query
  const { open, replace } = useNavigation()
  const task = useLoaded<Task>({} as Task, (options) => load(cutId, options))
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

  const stage = () => String(stageOf(task.data ?? {}))

  return {
    task,

    /** The publication as `useOnce` takes it. */
    actOf: (
      send: (options: CallOptions) => Promise<ReplyEnvelope | undefined>,
    ): Parameters<ReturnType<typeof useOnce>>[0] => ({
      kind: `matrix ${mixType}`,
      subjects: [cutId],
      send,
      state: stage,
      asksFirst: true,
      async isDone(before = stage()) {
        const newest = await newestOf(cutId, load)
        return newest && stageOf(newest) > Number(before)
      },
    }),

    /** Once they have been sent. */
    leadOn(): void {
      showToast(LANMSG.operateOk)
      const isSelling = Number(task.data?.publishType) === PublishType.selling
      if (isSelling && !isInformationSkipped.data)
        open('pages/video/matrix/information/index', {
          mixCutId: cutId,
          mixType: mixType === MixType.learning ? mixType : undefined,
        })
      else replace('pages/video/index', MATRIX_TASKS)
    },
  }
}
