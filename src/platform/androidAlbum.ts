import { registerPlugin, type PermissionState } from '@capacitor/core'

interface Permissions {
  album: PermissionState
}

/** The Android app's own, in `android/`: what the media plugin saves there is deleted with the app. */
export const Album = registerPlugin<{
  checkPermissions(): Promise<Permissions>
  requestPermissions(): Promise<Permissions>
  save(file: { path: string; kind: 'video' | 'image' }): Promise<void>
}>('Album')
