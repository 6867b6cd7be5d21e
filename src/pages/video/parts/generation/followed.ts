import { reactive, ref } from 'vue'
import { usePolling } from '@/common/js/polling'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { ReplyEnvelope } from '@/types/reply'
import { VideoStatus, type DigitalVideo } from '@/types/video'

const isGenerating = ({ status }: { status?: VideoStatus }) => status === VideoStatus.generating

/** The record of something that AI makes, read at once and again while the server works on it. */
export function useFollowed<T extends { status?: VideoStatus }>(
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
    /** It is asked for again and again. */
    isAsked: polling.isOn,
    /** Asks again, at once. */
    follow: polling.start,
  })
}

export const useFollowedVideo = <T extends DigitalVideo>(
  path: string,
  every: number,
  isUnderWay?: (record: T) => boolean,
) => useFollowed<T>((options) => SERVICE.GETREQUEST(path, {}, options), every, isUnderWay)
