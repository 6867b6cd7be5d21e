import { computed, reactive, ref } from 'vue'
import { usePolling } from '@/common/js/polling'
import type { RecordKind } from '@/common/js/records'
import {
  DUBBING,
  GENERATING,
  settleWork,
  useWork,
  type Act,
  type Beginning,
  type Work,
} from '@/common/js/work'
import type { Segment } from '@/config/api/path'
import { onShow } from '@/platform/pages'
import { VideoStatus } from '@/types/video'

/** How a record shows a work that has just begun, until the server tells more. */
const BEGUN = {
  status: VideoStatus.generating,
  rate: 0,
  showStartGeneratorButton: false,
  showReGeneratorButton: false,
}

/** The record of something that AI makes, read at once and again while the server works on it; `act` is what it does there. */
export function useFollowed<T extends Work>(
  kind: RecordKind<T>,
  id: Segment,
  every: number,
  act: Act<T> = GENERATING,
) {
  const data = ref<T>()
  const polling = usePolling<T>({
    every,
    ask: (options) => kind.load(id, options),
    take(record) {
      data.value = { ...record } as T
      for (const shown of [GENERATING, DUBBING]) settleWork(shown, kind, id, data.value)
      return act.isUnderWay(data.value)
    },
  })
  void polling.start()
  const begin = useWork(kind, id)

  return reactive({
    data,
    failure: polling.failure,
    /** The server works on it. */
    isUnderWay: computed(() => !!data.value && act.isUnderWay(data.value)),
    /** Asks again, at once. */
    follow: polling.start,
    /** Has it made anew, or does something else with it, and follows that. */
    async begin(send: Beginning<T>['send'], other = act): Promise<void> {
      const { isTaken, isUnclear, reply, record } = await begin({ act: other, send, shown: data.value })
      if (record) data.value = reply?.code === 0 ? { ...record, ...BEGUN } : record
      if (isTaken || isUnclear) await polling.start()
    },
  })
}

/** Follows a work again when its page is shown: a page above can have had it made anew. */
export function useFollowedAnew(task: { data?: object; isUnderWay: boolean; follow: () => Promise<void> }) {
  onShow(() => {
    if (task.data && !task.isUnderWay) void task.follow()
  })
}
