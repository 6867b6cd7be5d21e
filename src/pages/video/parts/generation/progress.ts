import { watch } from 'vue'
import type { Route } from '@/app/pages'
import { oneAtATime } from '@/common/js/oneAtATime'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { useNavigation, usePage } from '@/platform/pages'
import { VideoSource, VideoStatus, type AigcScene, type AigcTask } from '@/types/video'
import { useFollowedAnew, useFollowedVideo } from './followed'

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
  useFollowedAnew(task)
  watch(
    () => task.data?.status === VideoStatus.making && !task.data.startMixing,
    (isDraft) => isDraft && inputPage && replace(inputPage, query),
  )

  /** The server gets the whole record, with these changes. */
  const record = (changes?: Partial<AigcTask>) => ({
    ...task.data,
    ...changes,
    shortVideoId: task.data?.id,
  })

  /** When no answer came the server may work on it all the same, which the record tells. */
  const send = oneAtATime(async (path: string, body: object): Promise<void> => {
    const reply = await SERVICE.POSTREQUEST(path, body)
    if (!reply || reply.code === 0) await task.follow()
  })

  return {
    task,
    /** Has the server work on the record, and follows it. */
    start: (path: string, changes?: Partial<AigcTask>) => send(path, record(changes)),
    /** Has the server draw one scene's pictures anew. */
    drawAgain: ({ id }: AigcScene) => send(API.video.aigc.submitScene(id ?? ''), {}),
    /** Leads to where the video is described. */
    edit: () => inputPage && replace(inputPage, query),
    /** Takes the finished video to dubbing. */
    dub: oneAtATime(async (): Promise<void> => {
      const reply = await SERVICE.POSTREQUEST(API.video.aigc.mixingStart(shortVideoId), record())
      if (reply?.code === 0) replace('pages/video/generation/text', { id: shortVideoId })
    }),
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
