import { imageInfo } from '@/platform/media'

/** Nothing for a picture that cannot be read. */
export async function loadImageInfo(source: string): Promise<{ width: number; height: number } | undefined> {
  return source ? imageInfo(source).catch(() => undefined) : undefined
}

/**
 * What tells one file from the next: the signature behind its name can change with each answer. An address without a name
 * tells the file behind the question mark.
 */
export const withoutSignature = (url = '') => url.replace(/(\.\w+)\?.*/, '$1')

/** Whether both addresses are those of one file. */
export const isSameFile = (one?: string, other?: string): boolean =>
  withoutSignature(one) === withoutSignature(other)
