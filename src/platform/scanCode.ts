import { systemText } from './locale'
import { loading, toast } from './notice'
import { untilLeft } from './pages'
import { tellRefusal } from './permissions'
import { loadPart } from './runtime'

/**
 * Lets the member hold a QR code before the camera, and gives its text. Nothing when the member closes the camera, and
 * when there is none to open, which has been explained then.
 */
export async function scanCode(): Promise<string | undefined> {
  const left = untilLeft()
  const files = Promise.all([import('./camera'), import('./CodeScanner.vue')])
  const [{ openCamera, showCamera }, { default: view }] = await loadPart(files)
  const stream = await loading.during(openCamera('image', 'back'))
  if (stream && stream !== 'refused') return showCamera<string>(view, { stream }, left)
  if (stream) tellRefusal()
  else toast(systemText('noCamera'))
}
