import { computed, reactive, ref } from 'vue'
import { useLoaded } from '@/common/js/loaded'
import { usePolling } from '@/common/js/polling'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { onHide, onShow } from '@/platform/pages'
import type { LearningSummary, MatrixTaskProgress, MatrixTaskResult } from '@/types/learningMatrix'
import { MatrixVideoStatus } from '@/types/matrix'

const { matrixDetail, progress } = API.video.learningMatrix.other

export const isFailed = ({ rate }: MatrixTaskResult) => Number(rate) === -1
export const isGenerating = ({ status }: { status?: number | string }) =>
  Number(status) === MatrixVideoStatus.generating

/** A task that was submitted, and one of its accounts, whose video is followed while it is being made. */
export function useMaking(cutId: string) {
  const summary = useLoaded<LearningSummary | undefined>(
    undefined,
    (options) => SERVICE.GETREQUEST(matrixDetail(cutId), {}, options),
    { keeps: true },
  )
  const results = computed(() => reactive(summary.data?.matrixTaskAccountList ?? []))
  const shown = ref(0)
  const result = computed(() => results.value[shown.value])
  const isTaskGenerating = () => isGenerating(summary.data ?? {})

  const polling = usePolling<MatrixTaskProgress>({
    every: 10_000,
    ask: (options) => SERVICE.GETREQUEST(progress(result.value!.id), {}, options),
    take(latest) {
      if (!result.value) return false
      if (latest && isGenerating(latest)) {
        result.value.rate = latest.progress
        return true
      }
      // The next answer ends it, unless the task has not heard of the end yet.
      const isNews = isGenerating(result.value) && !isFailed(result.value)
      if (isNews) void summary.load().then(() => isTaskGenerating() || polling.stop())
      return isNews
    },
  })

  async function load() {
    await summary.load()
    if (result.value && isTaskGenerating()) void polling.start()
    else polling.stop()
  }
  onShow(() => cutId && load())
  onHide(polling.stop)

  return {
    summary,
    load,
    results,
    shown,
    result,
    polling,
    show(index: number) {
      polling.stop()
      shown.value = index
      if (result.value && isGenerating(result.value)) void polling.start()
    },
  }
}
