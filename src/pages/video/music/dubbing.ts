import type { RecordKind } from '@/common/js/records'
import { loadAigcDetail, loadVideoDetail } from '@/common/js/util'
import { DUBBING } from '@/common/js/work'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { isIdle, usePage } from '@/platform/pages'
import { VideoSource, type AigcTask, type DigitalVideo } from '@/types/video'
import { useWayToDubbing, type WorkDraft } from '../parts/drafts'
import { dubbingWayOf } from '../parts/results'
import { useFollow } from '../parts/way'

/** The digital video with the time of its last dubbing, which the server tells of those that have a page of details. */
export const DUBBED_VIDEO: RecordKind<DigitalVideo> = {
  name: 'video',
  async load(id, options) {
    const video = await loadVideoDetail(id, options)
    if ((video?.data?.videoSource ?? 0) <= VideoSource.generation) return video
    const task = await loadAigcDetail(id, options)
    if (task?.code !== 0) return task
    const { mixingSubmitTime }: Partial<AigcTask> = task.data ?? {}
    return { ...task, data: Object.assign({ mixingSubmitTime }, video!.data!) }
  },
}

/**
 * Has the server mix a video with its voice and this music, or with the music that it has, and follows that. Members come here
 * by several pages: where they want another dubbing, `made` of the query tells through all of them which one they know.
 */
export function useDubbing(draft: WorkDraft<DigitalVideo>) {
  const page = usePage()
  const follow = useFollow()
  const { musicByAi, generatorMxing } = API.video.generation
  useWayToDubbing(draft)

  return async (video: DigitalVideo, bgMusicId?: number): Promise<void> => {
    const { id } = video
    const { isTaken } = await draft.begin({
      act: DUBBING,
      found: page.query.made ?? '',
      send: async (_, options) => {
        if (bgMusicId) {
          const send = (body: object) => SERVICE.POSTREQUEST(musicByAi, body)
          const saved = await draft.save({ id, bgMusicId, step: 4 }, send)
          if (saved?.code !== 0) return saved
          // Who has gone back meanwhile wants another voice first.
          if (!isIdle(page)) return
        }
        return SERVICE.POSTREQUEST(generatorMxing, { id }, options)
      },
    })
    if (isTaken) follow(dubbingWayOf(video))
  }
}
