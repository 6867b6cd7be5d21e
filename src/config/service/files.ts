import { loading, toast } from '@/platform/notice'
import { parsed } from '@/platform/http'
import { pickImage, pickVideo } from '@/platform/pickers'
import { upload } from '@/platform/transfer'
import { getToken } from '../session'
import { REQUESTSUCCESS } from './reply'

type FormFields = Record<string, string | number>
type FileCallback = (reply: unknown) => void

/** Explains a refused permission and answers whether it was one; a cancelled pick needs no word. */
export function showRefusal(failure: unknown): boolean {
  const { errMsg = '' } = failure as { errMsg?: string }
  const refused = errMsg.endsWith(':fail No Permission')
  if (refused) toast('权限已经被拒绝，请前往设置中开启')
  return refused
}

/** Gives the picked file's path, or nothing when none was picked. */
async function picked(pick: Promise<string | undefined>): Promise<string | undefined> {
  try {
    return await pick
  } catch (failure) {
    showRefusal(failure)
  }
}

/** Lets the member pick a picture and sends it with a multipart form to an absolute address. */
export async function CHOOSEIMAGEREQUEST(
  url: string,
  form: FormFields,
  field: string,
  callback?: FileCallback,
): Promise<void> {
  const pick = pickImage({ from: ['album', 'camera'], compressed: true })
  const path = await picked(pick.then(({ tempFiles }) => tempFiles[0]?.path))
  if (path) await CHOOSEMEDIASUCCESS(path, url, form, field, callback)
}

export async function CHOOSEVIDEOREQUEST(
  url: string,
  form: FormFields,
  field: string,
  callback?: FileCallback,
): Promise<void> {
  const pick = pickVideo({ from: ['album', 'camera'], camera: 'back', compressed: false })
  const path = await picked(pick.then(({ tempFilePath }) => tempFilePath))
  if (path) await CHOOSEMEDIASUCCESS(path, url, form, field, callback)
}

export async function CHOOSEMEDIASUCCESS(
  file: string,
  url: string,
  form: FormFields,
  field: string,
  callback?: FileCallback,
): Promise<void> {
  const token = getToken()
  loading.show()
  let text: string
  try {
    const fields = Object.entries(form).map(([name, value]): [string, string] => [name, String(value)])
    const headers: Record<string, string> = token ? { Authorization: token } : {}
    ;({ text } = await upload({ url, file, field, form: fields, headers }))
  } catch {
    loading.hide()
    toast('上传失败')
    return
  }
  loading.hide()
  const reply = parsed(text)
  REQUESTSUCCESS(reply, () => callback?.(reply))
}
