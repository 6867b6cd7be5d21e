import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { MatrixShotMaterial } from '@/types/learningMatrix'
import type { PickedMaterial } from '@/types/material'
import type { MixCutShot, MixCutShotStuff } from '@/types/mixCut'
import { inPlace } from './loaded'
import { useOnce } from './once'
import { MIX_CUT, sendInTurn } from './records'
import { addMatrixShotVideo, formatDuration, isSameFile, secondsOf } from './util'

const countOf = (url: string, urls: string[]) => urls.filter((one) => isSameFile(one, url)).length

/** Lets a page add videos to a shot of a matrix task, once. Answers whether they are there. */
export function useShotVideos(cutId: string, shotId: string) {
  const once = useOnce()
  let urls: string[] = []

  return async (videos: MixCutShotStuff[]): Promise<boolean> => {
    const { isTaken } = await once({
      kind: 'shotVideos',
      subjects: [shotId],
      asksFirst: true,
      async isDone(before) {
        const path = API.video.matrix.shotList(cutId)
        const reply = await SERVICE.GETREQUEST<MixCutShot[]>(path, {}, inPlace(true))
        if (reply?.code !== 0) return
        const shot = reply.data?.find(({ id }) => id === Number(shotId))
        urls = (shot?.mixCutShotStuffList ?? []).map(({ url }) => url)
        if (before === undefined) return false
        const had = JSON.parse(before) as string[]
        // Another phone may have added some too.
        return videos.every(({ url }) => countOf(url, urls) > countOf(url, had))
      },
      state: () => JSON.stringify(urls),
      send: (options) =>
        sendInTurn(MIX_CUT, cutId, () =>
          addMatrixShotVideo(cutId, shotId, { mixCutShotStuffList: videos }, options),
        ),
    })
    return isTaken
  }
}

/** A video of the member's as it stands in a shot of a learning matrix. */
export function shotMaterialOf({ url, coverPic, realTime, info = {} }: PickedMaterial): MatrixShotMaterial {
  const told = {
    userUploadVideoNumberTime: info.formatNumberTime,
    userUploadVideoRealTime: info.realTime,
    userUploadVideoFormatTime: info.formatTime,
  }
  return {
    userUploadVideoUrl: info.videoUrl ?? url,
    coverPic: info.coverPic ?? coverPic,
    ...(info.formatNumberTime ? told : lengthOf(secondsOf(realTime))),
  }
}

/** How long such a video is, in the three ways that the server keeps; nothing where nobody knows. */
export const lengthOf = (seconds?: number): Partial<MatrixShotMaterial> =>
  seconds
    ? {
        userUploadVideoNumberTime: Math.round(seconds),
        userUploadVideoRealTime: seconds,
        userUploadVideoFormatTime: String(formatDuration(Math.round(seconds))).slice(-'00:00'.length),
      }
    : {}
