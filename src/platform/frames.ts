import { fileOf, localFile } from './files'
import { loadPart } from './runtime'

/** A video on this phone, of which a page has one frame after the other. */
export interface Frames {
  /** When each frame begins, in seconds. */
  times: number[]
  duration: number
  /** Of the picture that is drawn. */
  width: number
  height: number
  /** Fills the canvas with it. */
  draw(frame: number, canvas: HTMLCanvasElement): Promise<void>
  /** Frees the memory that it takes. */
  close(): void
}

/** Sharper than a phone shows it, and small enough to be sent. */
const LONGEST_SIDE = 1280

/** Rejects for a video that cannot be read. */
export async function openFrames(path: string): Promise<Frames> {
  const { frameTimes } = await loadPart(import('./frameTimes'))
  const times = await frameTimes(await fileOf(path))
  // Only the newest phones decode videos for a page in another way.
  const video = document.createElement('video')
  Object.assign(video, { muted: true, playsInline: true, preload: 'auto' })
  await until('loadedmetadata', video, () => (video.src = path))
  const { duration, videoWidth, videoHeight } = video
  const scale = Math.min(1, LONGEST_SIDE / Math.max(videoWidth, videoHeight))
  return {
    times,
    duration,
    width: Math.round(videoWidth * scale),
    height: Math.round(videoHeight * scale),
    async draw(frame, canvas) {
      const from = times[frame] ?? 0
      // At its very beginning the frame before may still stand.
      await until('seeked', video, () => (video.currentTime = (from + (times[frame + 1] ?? duration)) / 2))
      canvas.getContext('2d')?.drawImage(video, 0, 0, canvas.width, canvas.height)
    },
    close() {
      video.removeAttribute('src')
      video.load()
    },
  }
}

/** What the canvas shows, as a local file. */
export const pictureOf = (canvas: HTMLCanvasElement): Promise<string> =>
  new Promise((resolve) =>
    canvas.toBlob((picture) => resolve(picture ? localFile(picture, 'frame.jpg') : ''), 'image/jpeg', 0.85),
  )

const PATIENCE = 10_000

/** Some phones say nothing of a video that they cannot read. One that is closed has nothing more to say. */
function until(event: 'loadedmetadata' | 'seeked', video: HTMLVideoElement, begin: () => void) {
  return new Promise<void>((resolve, reject) => {
    const fail = () => reject({ errMsg: `The video cannot be read: ${video.error?.message ?? event}` })
    const timer = setTimeout(fail, PATIENCE)
    video[`on${event}`] = () => resolve(clearTimeout(timer))
    video.onerror = video.onemptied = fail
    begin()
  })
}
