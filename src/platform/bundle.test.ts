import { beforeEach, expect, it, vi } from 'vitest'

const plugin = vi.hoisted(() => ({ download: vi.fn(), set: vi.fn(), delete: vi.fn(), list: vi.fn() }))
vi.mock('@capgo/capacitor-updater', () => ({ CapacitorUpdater: plugin }))

const scheme = { name: 'RSASSA-PKCS1-v1_5', hash: 'SHA-256' }
const keys = await crypto.subtle.generateKey(
  { ...scheme, modulusLength: 2048, publicExponent: new Uint8Array([1, 0, 1]) },
  true,
  ['sign', 'verify'],
)
const base64 = (bytes: ArrayBuffer) => btoa(String.fromCharCode(...new Uint8Array(bytes)))
const publicKey = base64(await crypto.subtle.exportKey('spki', keys.publicKey))
const digest = 'ab'.repeat(32)
const signature = base64(
  await crypto.subtle.sign(scheme.name, keys.privateKey, new TextEncoder().encode(digest)),
)

beforeEach(() => {
  vi.resetModules()
  vi.stubGlobal('Capacitor', { isNativePlatform: () => true })
  plugin.download.mockResolvedValue({ id: 'next' })
  plugin.delete.mockResolvedValue(undefined)
  plugin.list.mockResolvedValue({ bundles: [] })
})

async function fetchBundle(signatureFile: Response, key: string) {
  vi.stubEnv('VITE_UPDATE_PUBLIC_KEY', key)
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(signatureFile)
  return (await import('./bundle')).fetchBundle('https://update.test/7.5.0.zip', '7.5.0')
}

it('fetches a signed package, which must have the signed digest, and installs or deletes it when told', async () => {
  const bundle = await fetchBundle(new Response(`${digest} ${signature}\n`), publicKey)
  expect(plugin.download).toBeCalledWith({
    url: 'https://update.test/7.5.0.zip',
    version: '7.5.0',
    checksum: digest,
  })
  expect(plugin.set).not.toBeCalled()
  await bundle.install()
  expect(plugin.set).toBeCalledWith({ id: 'next' })
  await bundle.discard()
  expect(plugin.delete).toBeCalledWith({ id: 'next' })
})

it('deletes what an earlier run fetched and never installed, but not what runs', async () => {
  const bundles = Object.entries({ running: 'pending', left: 'pending', before: 'success' })
  plugin.list.mockResolvedValue({ bundles: bundles.map(([id, status]) => ({ id, status })) })
  plugin.delete.mockRejectedValueOnce(new Error('It is the current one'))
  await fetchBundle(new Response(`${digest} ${signature}`), publicKey)
  expect(plugin.delete.mock.calls).toEqual([[{ id: 'running' }], [{ id: 'left' }]])
  expect(plugin.download).toBeCalled()
})

it('installs what an earlier run fetched, without fetching it again', async () => {
  const left = { id: 'left', status: 'pending', version: '7.5.0', checksum: digest }
  plugin.list.mockResolvedValue({ bundles: [left, { ...left, id: 'older', version: '7.4.9' }] })
  const bundle = await fetchBundle(new Response(`${digest} ${signature}`), publicKey)
  expect(plugin.delete.mock.calls).toEqual([[{ id: 'older' }]])
  expect(plugin.download).not.toBeCalled()
  await bundle.install()
  expect(plugin.set).toBeCalledWith({ id: 'left' })
})

it.each([
  ['changed', new Response(`${'cd'.repeat(32)} ${signature}`), publicKey],
  ['unsigned', new Response(digest), publicKey],
  ['without a signature file', new Response('Not found', { status: 404 }), publicKey],
  ['for an app without a key', new Response(`${digest} ${signature}`), ''],
])('does not even fetch a package that is %s', async (_, signatureFile, key) => {
  await expect(fetchBundle(signatureFile, key)).rejects.toBeTruthy()
  expect(plugin.download).not.toBeCalled()
})
