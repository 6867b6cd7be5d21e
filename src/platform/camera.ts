import { createApp, type App, type Component } from 'vue'
import { cameraAllowed } from './permissions'
import { inShell } from './shell'

export type MediaKind = 'image' | 'video'
export type CameraSide = 'back' | 'front'

/** Nothing where there is no camera that could be opened. */
export async function openCamera(
  kind: MediaKind,
  side: CameraSide,
): Promise<MediaStream | 'refused' | undefined> {
  if (inShell && !(await cameraAllowed())) return 'refused'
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

export function closeCamera(stream: MediaStream): void {
  for (const track of stream.getTracks()) track.stop()
}

/**
 * Shows a camera's pictures over everything until the view tells that it is done, and with what. Nothing when the page
 * beneath is `left` before.
 */
export async function showCamera<Result>(
  view: Component,
  { stream, ...props }: { stream: MediaStream } & Record<string, unknown>,
  left: AbortSignal,
): Promise<Result | undefined> {
  const host = document.createElement('div')
  let app: App | undefined
  try {
    return await new Promise<Result | undefined>((resolve) => {
      if (left.aborted) return resolve(undefined)
      left.addEventListener('abort', () => resolve(undefined))
      app = createApp(view, { ...props, stream, onDone: resolve })
      app.mount(document.body.appendChild(host))
    })
  } finally {
    app?.unmount()
    host.remove()
    closeCamera(stream)
  }
}
