import { systemText } from './locale'
import { toast } from './notice'
import { inShell } from './shell'

/** Tells the member, and whether it was copied. */
export async function copy(text: string): Promise<boolean> {
  const isCopied = await write(text)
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

async function write(text: string): Promise<boolean> {
  try {
    if (inShell) {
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

/** For pages without https, where browsers offer no clipboard. */
function copySelection(text: string): boolean {
  const field = document.body.appendChild(document.createElement('textarea'))
  field.value = text
  field.readOnly = true
  field.select()
  const copied = document.execCommand('copy')
  field.remove()
  return copied
}
