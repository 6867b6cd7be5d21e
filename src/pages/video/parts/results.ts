import type { Route } from '@/app/pages'
import { VideoSource, type DigitalVideo } from '@/types/video'
import type { Way } from './way'

const RESULT_PAGES: Partial<Record<VideoSource, Route>> = {
  [VideoSource.textToVideo]: 'pages/video/aigcDetail/index',
  [VideoSource.imageToVideo]: 'pages/video/aigcDetail/index',
  [VideoSource.imagesAndText]: 'pages/video/aigcDetail/index',
  [VideoSource.driving]: 'pages/video/aigcDetail/AiDrivenDetail',
  [VideoSource.stitching]: 'pages/video/aigcDetail/videoStitchingDetail',
}

/** The pages of these results offer another try where the dubbing has failed; for the others their last step does. */
export const offersRetry = ({ videoSource }: DigitalVideo) =>
  videoSource === VideoSource.driving || videoSource === VideoSource.stitching

/** Where a video is followed while the server mixes it: those without a page for that, in the list. */
export function dubbingWayOf({ id, videoSource }: DigitalVideo): Way {
  const page = videoSource && RESULT_PAGES[videoSource]
  return page ? { replace: page, query: { id, videoSource } } : { replace: 'pages/video/index', query: {} }
}

/** What has come of the dubbing of a video made by AI, or how far it is. */
export const resultWayOf = ({ id, videoSource }: DigitalVideo) =>
  ({
    replace: (videoSource && RESULT_PAGES[videoSource]) ?? 'pages/video/aigcDetail/index',
    query: { id, videoSource },
  }) satisfies Way
