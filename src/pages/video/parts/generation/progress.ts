import { watch } from 'vue'
import type { Route } from '@/app/pages'
import { oneAtATime } from '@/common/js/oneAtATime'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { useNavigation, usePage } from '@/platform/pages'
import { VideoSource, VideoStatus, type AigcScene, type AigcTask } from '@/types/video'
import { useFollowedVideo } from './followed'

interface ProgressOptions {
  /** Where the video is described: a draft that the list opens here goes on there. */
  inputPage?: Route
  /** Milliseconds until the server is asked again. */
  every?: number
  isUnderWay?: (task: AigcTask) => boolean
}

/** The page on which a member follows a video that AI makes, and goes on with it. */
export function useGenerationProgress({ inputPage, every = 10_000, isUnderWay }: ProgressOptions) {
  const { query } = usePage()
  const { id = '', shortVideoId = id } = query
  const { replace } = useNavigation()
  const task = useFollowedVideo<AigcTask>(API.video.aigc.detail(shortVideoId), every, isUnderWay)
  watch(
    () => task.data?.status === VideoStatus.making,
    (isDraft) => isDraft && inputPage && replace(inputPage, query),
  )

  /** Sends the whole record, with these changes; answers whether the server has taken it. */
  const send = oneAtATime(async (path: string, changes?: Partial<AigcTask>): Promise<boolean> => {
    const body = { ...task.data, ...changes, shortVideoId: task.data?.id }
    return (await SERVICE.POSTREQUEST(path, body))?.code === 0
  })

  return {
    task,
    /** Has the server work on the record, and follows it. */
    async start(path: string, changes?: Partial<AigcTask>): Promise<void> {
      if (await send(path, changes)) await task.follow()
    },
    /** Leads to where the video is described. */
    edit: () => inputPage && replace(inputPage, query),
    /** Has the server draw one scene's pictures anew; answers whether it does. */
    async drawAgain({ id }: AigcScene): Promise<boolean> {
      const isTaken = (await SERVICE.POSTREQUEST(API.video.aigc.submitScene(id ?? ''), {}))?.code === 0
      if (isTaken) await task.follow()
      return isTaken
    },
    /** Takes the finished video to dubbing. */
    async dub(): Promise<void> {
      if (await send(API.video.aigc.mixingStart(shortVideoId)))
        replace('pages/video/generation/text', { id: shortVideoId })
    },
  }
}

export type GenerationProgress = ReturnType<typeof useGenerationProgress>

export const canBeDubbed = ({ status, startMixing }: AigcTask) =>
  status === VideoStatus.generated && !startMixing

/** Of a video from reference pictures there is nothing to see before a picture was chosen for each scene. */
export const hasResult = ({ videoSource, status, startingStatus }: AigcTask) =>
  videoSource !== VideoSource.imageToVideo || status === VideoStatus.generated || !!startingStatus

/** For a finished video from pictures the server tells whether it takes another description. */
export const canBeEdited = ({ videoSource, status, showReEditButton }: AigcTask) =>
  status === VideoStatus.generated && (videoSource !== VideoSource.imageToVideo || !!showReEditButton)
