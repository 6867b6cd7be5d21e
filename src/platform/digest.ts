import { createMD5 } from 'hash-wasm'

const CHUNK = 4 * 1024 * 1024

/** MD5 in lower-case hexadecimal digits, read in chunks: a video does not fit into a phone's memory at once. */
export async function digestOf(file: Blob): Promise<string> {
  const hash = await createMD5()
  for (let start = 0; start < file.size; start += CHUNK) {
    hash.update(new Uint8Array(await file.slice(start, start + CHUNK).arrayBuffer()))
  }
  return hash.digest()
}
