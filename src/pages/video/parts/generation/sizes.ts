import { useLoaded } from '@/common/js/loaded'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { DigitalVideo, VideoSizeOption } from '@/types/video'

/** The formats in which AI makes videos, the usual one first. */
export function useVideoSizes() {
  const sizes = useLoaded<VideoSizeOption[]>([], (options) =>
    SERVICE.POSTREQUEST(API.video.generation.videoSize, {}, options),
  )
  void sizes.load()
  return sizes
}

/** What a video's format is called; nothing for one that the server does not offer any more. */
export function sizeText({ videoSize }: DigitalVideo, sizes: VideoSizeOption[] = []): string | undefined {
  const option = sizes.find(({ value }) => value === videoSize)
  return option && (option.text || '--')
}
