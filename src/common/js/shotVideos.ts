import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { MixCutShot, MixCutShotStuff } from '@/types/mixCut'
import { inPlace } from './loaded'
import { useOnce } from './once'
import { addMatrixShotVideo } from './util'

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
        const wanted = [...(JSON.parse(before) as string[]), ...videos.map(({ url }) => url)]
        return urls.join() === wanted.join()
      },
      state: () => JSON.stringify(urls),
      send: (options) => addMatrixShotVideo(cutId, shotId, { mixCutShotStuffList: videos }, options),
    })
    return isTaken
  }
}
