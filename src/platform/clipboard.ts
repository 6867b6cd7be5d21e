import { systemText } from './locale'
import { toast } from './notice'
import { inShell } from './shell'
import { system } from './system'

/** Tells the member, and whether it was copied. Android shows on the screen what was, unless it is secret. */
export async function copy(text: string, { isSecret = false } = {}): Promise<boolean> {
  const isCopied = await write(text, isSecret)
  toast(systemText(isCopied ? 'copied' : 'copyFailed'))
  return isCopied
}

/** The copied text; "" for a picture. Rejects when the member or the system refuses. */
export async function paste(): Promise<string> {
  if (!inShell) return navigator.clipboard.readText()
  const { Clipboard } = await import('@capacitor/clipboard')
  const { type, value } = await Clipboard.read()
  return type.startsWith('image/') ? '' : value
}

async function write(text: string, isSecret: boolean): Promise<boolean> {
  try {
    if (inShell && isSecret && system().os === 'android') {
      const { SecretClipboard } = await import('./secretClipboard')
      await SecretClipboard.write({ string: text })
    } else if (inShell) {
      const { Clipboard } = await import('@capacitor/clipboard')
      await Clipboard.write({ string: text })
    } else {
      await navigator.clipboard.writeText(text)
    }
    return true
  } catch {
    return copySelection(text)
  }
}

/** For pages without https, where browsers offer no clipboard, and for a phone app from before secret texts. */
function copySelection(text: string): boolean {
  const field = document.body.appendChild(document.createElement('textarea'))
  field.value = text
  field.readOnly = true
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  return copied
}
