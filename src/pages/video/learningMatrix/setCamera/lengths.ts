import { watch } from 'vue'
import { lengthOf } from '@/common/js/shotVideos'
import { videoInfo } from '@/platform/media'
import { onShow, usePage } from '@/platform/pages'
import type { MatrixShotMaterial } from '@/types/learningMatrix'
import type { MatrixTaskDraft } from '../../parts/learning/task'

/** Asks the member's own videos in the shots how long they last, where the server does not know it, and tells it. */
export function useLengths(task: MatrixTaskDraft): void {
  const page = usePage()
  const asked = new Set<string>()

  const unknown = (): MatrixShotMaterial[] =>
    (task.data?.matrixTaskShotList ?? [])
      .flatMap(({ matrixTaskShotMaterialList: own = [] }) => own)
      .filter((row) => row.userUploadVideoUrl && !Number(row.userUploadVideoNumberTime))

  function measureAll() {
    for (const { userUploadVideoUrl: url } of unknown()) if (url && !asked.has(url)) void measure(url)
  }
  watch(() => unknown().map((row) => row.userUploadVideoUrl), measureAll)
  onShow(measureAll)

  async function measure(url: string) {
    asked.add(url)
    const { duration } = await videoInfo(url)
    await task.news
    // Asked again with the next change, or when the page is shown anew: the one above may be changing the shots.
    if (!duration || !Number.isFinite(duration) || !page.shown) return void asked.delete(url)
    for (const row of unknown()) if (row.userUploadVideoUrl === url) Object.assign(row, lengthOf(duration))
    await task.store()
  }
}
