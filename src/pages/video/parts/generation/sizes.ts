import { useLoaded, type Loaded } from '@/common/js/loaded'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { DigitalVideo, VideoSizeOption } from '@/types/video'

const askSizes = (options?: CallOptions) =>
  SERVICE.POSTREQUEST<VideoSizeOption[]>(API.video.generation.videoSize, {}, options)

/** The formats in which AI makes videos, the usual one first. */
export function useVideoSizes() {
  const sizes = useLoaded([], askSizes)
  void sizes.load()
  return sizes
}

/** Where the field of a job of AI stands that tells its format. */
export type SizeField = 'videoSize' | 'imgSize'

/**
 * To be awaited before a job is sent, which needs a format: one for which the member has picked none gets the usual one.
 * Answers whether it can go; the member has been told why not.
 */
export async function isSized(
  job: Partial<Record<SizeField, number>>,
  field: SizeField,
  sizes: Loaded<VideoSizeOption[]>,
): Promise<boolean> {
  job[field] ||= sizes.data?.[0]?.value
  if (job[field]) return true
  const reply = await askSizes()
  job[field] ||= reply?.data?.[0]?.value
  return reply?.code === 0
}

/** What a video's format is called; nothing for one that the server does not offer any more. */
export function sizeText({ videoSize }: DigitalVideo, sizes: VideoSizeOption[] = []): string | undefined {
  const option = sizes.find(({ value }) => value === videoSize)
  return option && (option.text || '--')
}
