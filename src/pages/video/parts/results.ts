import type { Route } from '@/app/pages'
import { VideoSource, type DigitalVideo } from '@/types/video'
import type { Way } from './way'

/** Where a video of this kind is followed while the server mixes it; the others are followed in the list. */
export const RESULT_PAGES: Partial<Record<VideoSource, Route>> = {
  [VideoSource.textToVideo]: 'pages/video/aigcDetail/index',
  [VideoSource.imageToVideo]: 'pages/video/aigcDetail/index',
  [VideoSource.imagesAndText]: 'pages/video/aigcDetail/index',
  [VideoSource.driving]: 'pages/video/aigcDetail/AiDrivenDetail',
  [VideoSource.stitching]: 'pages/video/aigcDetail/videoStitchingDetail',
}

/** What has come of the dubbing of a video made by AI, or how far it is. */
export const resultWayOf = ({ id, videoSource }: DigitalVideo) =>
  ({
    replace: (videoSource && RESULT_PAGES[videoSource]) ?? 'pages/video/aigcDetail/index',
    query: { id, videoSource },
  }) satisfies Way
