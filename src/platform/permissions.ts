import { toast } from './notice'
import { inShell } from './shell'

interface RequestWatcher {
  /** Receives the Android names of the permissions that the system now asks the member for. */
  asked(names: string[]): void
  /** The member has answered. */
  done(): void
}

const watchers = new Set<RequestWatcher>()

/** Tells of the system's permission prompts, which no web view reports. */
export function onRequest(watcher: RequestWatcher): () => void {
  watchers.add(watcher)
  return () => watchers.delete(watcher)
}

/** Whoever makes the system prompt does so through here. */
export async function ask<T>(names: string[], request: () => Promise<T>): Promise<T> {
  for (const watcher of [...watchers]) watcher.asked(names)
  try {
    return await request()
  } finally {
    for (const watcher of [...watchers]) watcher.done()
  }
}

export const REFUSAL = '权限已经被拒绝，请前往设置中开启'

/** Says why nothing opens. */
export const tellRefusal = () => toast(REFUSAL)

/** Asks for the camera where that has not been settled; the phone app only, a browser asks by itself. */
export async function cameraAllowed(): Promise<boolean> {
  const { Camera } = await import('@capacitor/camera')
  let { camera } = await Camera.checkPermissions()
  if (camera !== 'granted') {
    const request = () => Camera.requestPermissions({ permissions: ['camera'] })
    ;({ camera } = await ask(['android.permission.CAMERA'], request))
  }
  return camera === 'granted'
}

/** The app's own page in the phone's settings, where the member gives permissions that were refused. */
export async function openAppSettings(): Promise<void> {
  if (!inShell) return
  const { AndroidSettings, IOSSettings, NativeSettings } = await import('capacitor-native-settings')
  await NativeSettings.open({
    optionAndroid: AndroidSettings.ApplicationDetails,
    optionIOS: IOSSettings.App,
  })
}
