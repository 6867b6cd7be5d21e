import { watch } from 'vue'
import type { Route } from '@/app/pages'
import { oneAtATime } from '@/common/js/oneAtATime'
import { AIGC_VIDEO } from '@/common/js/records'
import { DUBBING, isGenerating, newestOf, type Act } from '@/common/js/work'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { loading } from '@/platform/notice'
import { useNavigation, usePage } from '@/platform/pages'
import { VideoSource, VideoStatus, type AigcScene, type AigcTask } from '@/types/video'
import { resultWayOf } from '../results'
import { useFollow } from '../way'
import { useFollowed, useFollowedAnew } from './followed'
import { drawingOf } from './sceneChoice'

interface ProgressOptions {
  /** Where the video is described: a draft that the list opens here goes on there. */
  inputPage?: Route
  /** Milliseconds until the server is asked again. */
  every?: number
  /** What AI does with it here; makes it, unless given. */
  act?: Act<AigcTask>
}

/** The page on which a member follows a video that AI makes, and goes on with it. */
export function useGenerationProgress({ inputPage, every = 10_000, act }: ProgressOptions) {
  const { query } = usePage()
  const { id = '', shortVideoId = id } = query
  const { replace } = useNavigation()
  const follow = useFollow()
  const task = useFollowed(AIGC_VIDEO, shortVideoId, every, act)
  useFollowedAnew(task)
  watch(
    () => task.data?.status === VideoStatus.making && !task.data.startMixing,
    (isDraft) => isDraft && inputPage && replace(inputPage, query),
  )

  return {
    task,
    /** Has AI work on the whole record, with these changes. */
    start: (path: string, changes?: (record: AigcTask) => Partial<AigcTask>) =>
      task.begin((record, options) =>
        SERVICE.POSTREQUEST(path, { ...wholeOf(record), ...changes?.(record) }, options),
      ),
    /** Has AI draw one scene's pictures anew, also while it draws those of others. */
    drawAgain: ({ id }: AigcScene) =>
      task.begin(
        (_, options) => SERVICE.POSTREQUEST(API.video.aigc.submitScene(id ?? ''), {}, options),
        drawingOf(id),
      ),
    /** Leads to where the video is described. */
    edit: () => inputPage && replace(inputPage, query),
    /** Takes the finished video to dubbing. */
    dub: oneAtATime(async (): Promise<void> => {
      const record = await loading.during(newestOf(shortVideoId, AIGC_VIDEO.load))
      if (!record) return
      // It has its voice already, from another phone.
      if (record.startMixing && DUBBING.workOf(record)) return follow(resultWayOf(record))
      // Or is being made anew there.
      if (isGenerating(record)) return task.follow()
      const reply = await SERVICE.POSTREQUEST(API.video.aigc.mixingStart(shortVideoId), wholeOf(record))
      if (reply?.code === 0) replace('pages/video/generation/text', { id: shortVideoId })
    }),
  }
}

/** As the server takes it. */
const wholeOf = (record: AigcTask) => ({ ...record, shortVideoId: record.id })

export type GenerationProgress = ReturnType<typeof useGenerationProgress>

export const canBeDubbed = ({ status, startMixing }: AigcTask) =>
  status === VideoStatus.generated && !startMixing

/** Of a video from reference pictures there is nothing to see before a picture was chosen for each scene. */
export const hasResult = ({ videoSource, status, startingStatus }: AigcTask) =>
  videoSource !== VideoSource.imageToVideo || status === VideoStatus.generated || !!startingStatus

/** For a finished video from pictures the server tells whether it takes another description. */
export const canBeEdited = ({ videoSource, status, showReEditButton }: AigcTask) =>
  status === VideoStatus.generated && (videoSource !== VideoSource.imageToVideo || !!showReEditButton)
