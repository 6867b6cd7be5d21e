import { computed, reactive, ref } from 'vue'
import { usePolling } from '@/common/js/polling'
import type { Load } from '@/common/js/records'
import type { Segment } from '@/config/api/path'
import { onShow } from '@/platform/pages'
import { VideoStatus } from '@/types/video'
import { useWork, type Beginning, type Work } from '../work'

/** How a record shows a work that has just begun, until the server tells more. */
const BEGUN = {
  status: VideoStatus.generating,
  rate: 0,
  showStartGeneratorButton: false,
  showReGeneratorButton: false,
}

/** The record of something that AI makes, read at once and again while the server works on it. */
export function useFollowed<T extends Work>(
  id: Segment,
  load: Load<T>,
  every: number,
  isUnderWay: (record: T) => boolean = ({ status }) => status === VideoStatus.generating,
) {
  const data = ref<T>()
  const polling = usePolling<T>({
    every,
    ask: (options) => load(id, options),
    take(record) {
      data.value = { ...record } as T
      return isUnderWay(data.value)
    },
  })
  void polling.start()
  const begin = useWork(id, load)

  return reactive({
    data,
    failure: polling.failure,
    /** The server works on it. */
    isUnderWay: computed(() => !!data.value && isUnderWay(data.value)),
    /** Asks again, at once. */
    follow: polling.start,
    /** Has it made anew, and follows that; `of` tells a work on a part of it from the others. */
    async begin(send: Beginning<T>['send'], of?: Pick<Beginning<T>, 'isUnderWay' | 'workOf'>): Promise<void> {
      const { isTaken, isUnclear, reply, record } = await begin({
        isUnderWay,
        ...of,
        send,
        shown: data.value,
      })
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
