import { computed, reactive, ref } from 'vue'
import { usePolling } from '@/common/js/polling'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { onShow } from '@/platform/pages'
import type { ReplyEnvelope } from '@/types/reply'
import { VideoStatus, type DigitalVideo } from '@/types/video'

/** What tells how far a work of the server is. */
interface Work {
  status?: VideoStatus
  rate?: number
}

const isGenerating = ({ status }: Work) => status === VideoStatus.generating

export const hasFailed = ({ status, rate }: Work) => rate === -1 || status === VideoStatus.failed

/** The record of something that AI makes, read at once and again while the server works on it. */
export function useFollowed<T extends Work>(
  ask: (options: CallOptions) => Promise<ReplyEnvelope<T> | undefined>,
  every: number,
  isUnderWay: (record: T) => boolean = isGenerating,
) {
  const data = ref<T>()
  const polling = usePolling<T>({
    every,
    ask,
    take(record) {
      data.value = { ...record } as T
      return isUnderWay(data.value)
    },
  })
  void polling.start()
  return reactive({
    data,
    failure: polling.failure,
    /** The server works on it. */
    isUnderWay: computed(() => !!data.value && isUnderWay(data.value)),
    /** Asks again, at once. */
    follow: polling.start,
  })
}

/** For what a page that lies on top can have made anew. */
export function useFollowedAnew(task: { data?: object; isUnderWay: boolean; follow: () => Promise<void> }) {
  onShow(() => {
    if (task.data && !task.isUnderWay) void task.follow()
  })
}

export const useFollowedVideo = <T extends DigitalVideo>(
  path: string,
  every: number,
  isUnderWay?: (record: T) => boolean,
) => useFollowed<T>((options) => SERVICE.GETREQUEST(path, {}, options), every, isUnderWay)
