import { imageInfo } from '@/platform/media'

/** Nothing for a picture that cannot be read. */
export async function loadImageInfo(source: string): Promise<{ width: number; height: number } | undefined> {
  return source ? imageInfo(source).catch(() => undefined) : undefined
}
