import { bytesOf } from './files'
import { request } from './http'
import { inShell } from './shell'

/** A downloaded version of the app's pages. */
interface Bundle {
  /** Restarts the app. */
  install(): Promise<void>
  /** Takes it off the phone. */
  discard(): Promise<void>
}

/**
 * Fetches an update package, ready to be installed. Rejects when it is not signed by the key that this build carries:
 * beside the package lies `<address>.sig`, with the package's SHA-256 digest in hexadecimal digits, a blank and the
 * RSA signature of that digest text in base64.
 */
export async function fetchBundle(url: string, version: string): Promise<Bundle> {
  if (!inShell) throw { errMsg: 'fetchBundle:fail not in the app' }
  const { status, data } = await request({ url: `${url}.sig` })
  const [checksum = '', signature = ''] = String(data).trim().split(/\s+/)
  if (status !== 200 || !(await isSigned(checksum, signature))) throw { errMsg: 'fetchBundle:fail signature' }
  const { CapacitorUpdater } = await import('@capgo/capacitor-updater')
  // These wait since an earlier run, which ended before they could be installed.
  const left = (await CapacitorUpdater.list()).bundles.filter(({ status }) => status === 'pending')
  const fetched = left.find((bundle) => bundle.version === version && bundle.checksum === checksum)
  for (const { id } of left)
    if (id !== fetched?.id)
      await CapacitorUpdater.delete({ id }).catch(() => 'It runs, and has not yet proved to')
  // Refuses a file with any other digest.
  const { id } = fetched ?? (await CapacitorUpdater.download({ url, version, checksum }))
  return { install: () => CapacitorUpdater.set({ id }), discard: () => CapacitorUpdater.delete({ id }) }
}

async function isSigned(checksum: string, signature: string): Promise<boolean> {
  const publicKey = import.meta.env.VITE_UPDATE_PUBLIC_KEY
  if (!publicKey || !/^[0-9a-f]{64}$/.test(checksum)) return false
  const scheme = { name: 'RSASSA-PKCS1-v1_5', hash: 'SHA-256' }
  const key = await crypto.subtle.importKey('spki', bytesOf(publicKey), scheme, false, ['verify'])
  return crypto.subtle.verify(scheme.name, key, bytesOf(signature), new TextEncoder().encode(checksum))
}
