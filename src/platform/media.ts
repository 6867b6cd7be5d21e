const PATIENCE = 10_000

/** The size of a picture, remote or local, in its own pixels. */
export function imageInfo(src: string): Promise<{ width: number; height: number }> {
  return new Promise((resolve, reject) => {
    const image = new Image()
    image.onload = () => resolve({ width: image.naturalWidth, height: image.naturalHeight })
    image.onerror = () => reject({ errMsg: 'getImageInfo:fail' })
    image.src = src
  })
}

export interface VideoInfo {
  /** Seconds. */
  duration?: number
  width?: number
  height?: number
}

/** Answers with nothing for a video that cannot be read. */
export function videoInfo(src: string): Promise<VideoInfo> {
  return new Promise((resolve) => {
    const video = document.createElement('video')
    const settle = (info: VideoInfo) => {
      clearTimeout(timer)
      video.removeAttribute('src')
      resolve(info)
    }
    // Some phones report neither success nor failure for a kind of file they don't know.
    const timer = setTimeout(settle, PATIENCE, {})
    video.onloadedmetadata = () =>
      settle({ duration: video.duration, width: video.videoWidth, height: video.videoHeight })
    video.onerror = () => settle({})
    video.preload = 'metadata'
    video.src = src
  })
}
