import { createApp } from 'vue'
import CameraView from './CameraView.vue'

export type MediaKind = 'image' | 'video'
export type CameraSide = 'back' | 'front'

/** Nothing where there is no camera that could be opened. */
export async function openCamera(
  kind: MediaKind,
  side: CameraSide,
): Promise<MediaStream | 'refused' | undefined> {
  try {
    return await navigator.mediaDevices.getUserMedia({
      video: {
        facingMode: side === 'front' ? 'user' : 'environment',
        width: { ideal: 1280 },
        height: { ideal: 720 },
      },
      audio: kind === 'video',
    })
  } catch (error) {
    return (error as DOMException).name === 'NotAllowedError' ? 'refused' : undefined
  }
}

/** Takes a picture or records a video in the app itself; nothing when the member closes the camera. */
export function takeHere(stream: MediaStream, kind: MediaKind, side: CameraSide): Promise<File | undefined> {
  const host = document.body.appendChild(document.createElement('div'))
  return new Promise((resolve) => {
    const onDone = (file?: File) => {
      view.unmount()
      host.remove()
      for (const track of stream.getTracks()) track.stop()
      resolve(file)
    }
    const view = createApp(CameraView, { stream, kind, mirrored: side === 'front', onDone })
    view.mount(host)
  })
}
