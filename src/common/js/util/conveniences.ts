import { LANMSG, store } from '@/app/store'
import { paste } from '@/platform/clipboard'
import type { MaterialKind } from '@/types/material'
import { showToast } from './toast'

export { copy as doCopy } from '@/platform/clipboard'

/** Gives the clipboard's text, if there is any, and tells the member what came of it. */
export async function doPaste(): Promise<string | undefined> {
  try {
    const text = await paste()
    if (text) showToast('粘贴成功', 'success')
    return text
  } catch (failure) {
    console.debug('clipboard: not read', failure)
    showToast('粘贴失败')
  }
}

/** Makes a sentence of texts and values, with blanks between them in the languages that have blanks. */
export function joinTexts(...pieces: (string | number)[]): string {
  return pieces.join(store.getCurLan === 'en' ? ' ' : '').replace(/ +/g, ' ')
}

/** Some texts end in a colon, which a row with its value beside it does not need. */
export const withoutColon = (label: string) => label.replace(/[:：]\s*$/, '')

/** Says what has still to be chosen. */
export const pleaseSelect = (label: string) => joinTexts(LANMSG.pls, withoutColon(label))

/** Judged by an extension anywhere in the name, since names carry queries and suffixes. */
export function getMediaType(fileName: string): MaterialKind | undefined {
  if (/\.(mp4|avi(?!f)|mov|wmv|flv|mkv|webm|m4v|3gp)/i.test(fileName)) return 'VIDEO'
  if (/\.(jpe?g|png|gif|bmp|webp|avif|svg|ico)/i.test(fileName)) return 'PIC'
}

export function toQueryString(record: Record<string, string | number | boolean>): string {
  return Object.entries(record)
    .map((pair) => pair.map(encodeURIComponent).join('='))
    .join('&')
}

/** These fields of a record, and nothing else of it. */
export function fieldsOf<T extends object, Field extends keyof T>(
  record: T,
  ...fields: Field[]
): Pick<T, Field> {
  return Object.fromEntries(fields.map((field) => [field, record[field]])) as Pick<T, Field>
}

/** A long list in parts of this many rows, which `DrawnNear` draws one by one. */
export function inParts<Row>(rows: readonly Row[], size: number): Row[][] {
  const count = Math.ceil(rows.length / size)
  return Array.from({ length: count }, (_, part) => rows.slice(part * size, (part + 1) * size))
}

/** Copies what JSON can carry. */
export function deepClone<T>(value: T): T {
  return JSON.parse(JSON.stringify(value)) as T
}
