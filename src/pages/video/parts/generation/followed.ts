import { reactive, ref } from 'vue'
import { usePolling } from '@/common/js/polling'
import { SERVICE } from '@/config/service'
import { VideoStatus, type DigitalVideo } from '@/types/video'

const isGenerating = ({ status }: DigitalVideo) => status === VideoStatus.generating

/** The record of a video that AI makes, read at once and again while the server works on it. */
export function useFollowedVideo<T extends DigitalVideo>(
  path: string,
  every: number,
  isUnderWay: (record: T) => boolean = isGenerating,
) {
  const data = ref<T>()
  const polling = usePolling<T>({
    every,
    ask: (options) => SERVICE.GETREQUEST(path, {}, options),
    take(record) {
      data.value = { ...record } as T
      return isUnderWay(data.value)
    },
  })
  void polling.start()
  return reactive({
    data,
    failure: polling.failure,
    /** Asks again, at once. */
    follow: polling.start,
  })
}
