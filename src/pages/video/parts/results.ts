import type { Route } from '@/app/pages'
import { VideoSource } from '@/types/video'

/** Where a video of this kind is followed while the server mixes it; the others are followed in the list. */
export const RESULT_PAGES: Partial<Record<VideoSource, Route>> = {
  [VideoSource.textToVideo]: 'pages/video/aigcDetail/index',
  [VideoSource.imageToVideo]: 'pages/video/aigcDetail/index',
  [VideoSource.imagesAndText]: 'pages/video/aigcDetail/index',
  [VideoSource.driving]: 'pages/video/aigcDetail/AiDrivenDetail',
  [VideoSource.stitching]: 'pages/video/aigcDetail/videoStitchingDetail',
}
