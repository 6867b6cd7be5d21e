import { chooseAndUpload } from '@/common/js/cosUpload'
import { whileAtStake } from '@/common/js/questions'
import { saveUploadVideo } from '@/common/js/util'
import { untilStored } from '@/config/service/files'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import type { MediaSource } from '@/platform/pickers'
import type { MatrixSource } from '@/types/learningMatrix'
import type { UploadedVideoInfo } from '@/types/upload'

/** What is known of a source that is a file. */
export type SourceVideo = Pick<
  MatrixSource,
  | 'sourceVideoUrl'
  | 'sourceVideoCoverPic'
  | 'sourceVideoName'
  | 'sourceVideoNumberTime'
  | 'sourceVideoFormatTime'
  | 'sourceVideoRealTime'
>

/** What the server is told of it. */
export function fileOf({
  sourceVideoUrl,
  sourceVideoCoverPic,
  sourceVideoNumberTime,
  sourceVideoFormatTime,
  sourceVideoRealTime,
}: SourceVideo): Omit<SourceVideo, 'sourceVideoName'> {
  return {
    sourceVideoUrl,
    sourceVideoCoverPic,
    sourceVideoNumberTime,
    sourceVideoFormatTime,
    sourceVideoRealTime,
  }
}

/** Lets the member pick a video, and stores it. Nothing when none was, and what was there stays. */
export async function pickVideo(sources: MediaSource[]) {
  const file = await chooseAndUpload('video', { sources })
  if (!file) return
  const ask = (options: CallOptions) =>
    loading.during(saveUploadVideo(file.url, { ...options, showLoading: false }), '处理中...')
  const info = await whileAtStake(untilStored(ask, file), file)
  return info && { ...info, videoUrl: info.videoUrl ?? file.url, name: file.name }
}

/** The same for one that is to be remade. `timeOf` tells its length as the server is to show it. */
export async function pickSourceVideo(
  sources: MediaSource[],
  timeOf = ({ formatTime }: UploadedVideoInfo) => formatTime,
): Promise<SourceVideo | undefined> {
  const info = await pickVideo(sources)
  return (
    info && {
      sourceVideoUrl: info.videoUrl,
      sourceVideoCoverPic: info.coverPic,
      sourceVideoName: info.name,
      sourceVideoNumberTime: info.formatNumberTime,
      sourceVideoFormatTime: timeOf(info),
      sourceVideoRealTime: info.realTime,
    }
  )
}
