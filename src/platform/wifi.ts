import { isPlayed } from './development'
import { loading } from './notice'
import { ask } from './permissions'
import { inShell } from './shell'
import { system } from './system'

/** "refused": the member does not let the app know the phone's place, which its network would tell. */
export type WifiProblem =
  | 'refused'
  /** The system does not tell. */
  | 12001
  /** The phone is in no Wi-Fi network, or tells no app where it is. */
  | 12005

/** What Android names in place of a network that it keeps to itself. */
const HIDDEN = /^(02|00):00:00:00:00:00$/

/** The Wi-Fi network that the phone is connected to. */
export const readWifi = (): Promise<{ bssid: string } | { problem: WifiProblem }> => loading.during(read())

async function read(): Promise<{ bssid: string } | { problem: WifiProblem }> {
  if (isPlayed) return { bssid: '3c:7c:3f:00:51:9a' }
  if (!inShell) return { problem: 12001 }
  const { CapacitorWifi } = await import('@capgo/capacitor-wifi')
  let { location } = await CapacitorWifi.checkPermissions()
  if (location !== 'granted') {
    const request = () => CapacitorWifi.requestPermissions()
    ;({ location } = await ask(['android.permission.ACCESS_FINE_LOCATION'], request))
  }
  if (location !== 'granted') return { problem: 'refused' }
  // It fails without a network.
  const { bssid = '' } = await CapacitorWifi.getWifiInfo().catch(() => ({ bssid: undefined }))
  return !bssid || HIDDEN.test(bssid) ? { problem: 12005 } : { bssid }
}

/** False where the app cannot lead there. */
export async function openWifiSettings(): Promise<boolean> {
  if (!inShell) return false
  if (system().os === 'ios') {
    const { AppLauncher } = await import('@capacitor/app-launcher')
    return (await AppLauncher.openUrl({ url: 'App-Prefs:root=WIFI' })).completed
  }
  const { AndroidSettings, NativeSettings } = await import('capacitor-native-settings')
  // It answers when the member comes back.
  return (await NativeSettings.openAndroid({ option: AndroidSettings.Wifi })).status
}
