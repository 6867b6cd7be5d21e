import { imageInfo, videoInfo, type VideoInfo } from '@/platform/media'

/** Calls nothing back for a picture that cannot be read. */
export async function loadImageInfo(
  source: string,
  callback?: (info: { width: number; height: number }) => void,
) {
  const info = source ? await imageInfo(source).catch(() => undefined) : undefined
  if (info) callback?.(info)
  return info
}

/** Calls back in any case; a video that cannot be read has no duration. */
export async function loadVideoInfo(source: string, callback?: (info: VideoInfo) => void) {
  const info = await videoInfo(source)
  callback?.(info)
  return info
}
