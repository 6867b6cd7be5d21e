import { releaseFile } from '@/platform/files'
import { installApk } from '@/platform/runtime'
import { download } from '@/platform/transfer'

/** Compares dotted numbers place by place; a place that is missing or no number counts as 0. */
export function isAdd(serverVersion: string | undefined, ownVersion: string): boolean {
  const server = (serverVersion ?? '').split('.')
  const own = ownVersion.split('.')
  for (let place = 0; place < Math.max(server.length, own.length); place++) {
    const difference = (Number(server[place]) || 0) - (Number(own[place]) || 0)
    if (difference) return difference > 0
  }
  return false
}

/** Of the whole app: whichever page offers the update, there is one package to fetch. */
let isUpdating = false
export const updateIsRunning = () => isUpdating

/** Why there is no update. One with a title wants to be read, the others pass by. */
interface UpdateFailure {
  title?: string
  text: string
}

/** Downloads an Android package and hands it to the system. `onProgress` receives whole percentages. */
export async function installUpdate(
  url: string,
  onProgress: (percent: number) => void,
): Promise<UpdateFailure | undefined> {
  // Over an open connection anybody on the way could hand the phone another package.
  if (!/^https:/i.test(url)) return { text: '下载失败，请重试' }
  isUpdating = true
  const file = await download({ url, onProgress }).catch(() => undefined)
  try {
    if (!file) return { text: '下载失败，请检查网络' }
    if (!file.ok) return { text: '下载失败，请重试' }
    await installApk(file.path)
  } catch (error) {
    const { errMsg, message } = error as { errMsg?: string; message?: string }
    return { title: '安装失败', text: errMsg ?? message ?? '' }
  } finally {
    if (file) releaseFile(file.path)
    isUpdating = false
  }
}
