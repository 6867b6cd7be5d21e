import { md5 as md5Of } from '@noble/hashes/legacy.js'
import { bytesToHex, utf8ToBytes } from '@noble/hashes/utils.js'

const CHUNK = 4 * 1024 * 1024

/** MD5 in lower-case hexadecimal digits, as all digests here. */
export const md5 = (text: string) => bytesToHex(md5Of(utf8ToBytes(text)))

/** Of a file, read in chunks: a video does not fit into a phone's memory at once. */
export async function digestOf(file: Blob): Promise<string> {
  const hash = md5Of.create()
  for (let start = 0; start < file.size; start += CHUNK) {
    hash.update(new Uint8Array(await file.slice(start, start + CHUNK).arrayBuffer()))
  }
  return bytesToHex(hash.digest())
}
