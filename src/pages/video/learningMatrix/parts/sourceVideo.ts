import { chooseAndUpload } from '@/common/js/cosUpload'
import { saveUploadVideo } from '@/common/js/util'
import { untilStored } from '@/config/service/files'
import { loading } from '@/platform/notice'
import type { MediaSource } from '@/platform/pickers'
import type { MatrixSource } from '@/types/learningMatrix'

/** What the server knows of a source that is a file. */
export type SourceVideo = Pick<
  MatrixSource,
  | 'sourceVideoUrl'
  | 'sourceVideoCoverPic'
  | 'sourceVideoNumberTime'
  | 'sourceVideoFormatTime'
  | 'sourceVideoRealTime'
>

/** Lets the member pick a video to be remade, and stores it. Nothing when none was, and what was there stays. */
export async function pickSourceVideo(sources: MediaSource[]): Promise<SourceVideo | undefined> {
  const file = await chooseAndUpload('video', { sources })
  const info = file && (await untilStored(() => loading.during(saveUploadVideo(file.url))))
  return (
    info && {
      sourceVideoUrl: info.videoUrl ?? file.url,
      sourceVideoCoverPic: info.coverPic,
      sourceVideoNumberTime: info.formatNumberTime,
      sourceVideoFormatTime: info.formatTime,
      sourceVideoRealTime: info.realTime,
    }
  )
}
