import { fireEvent } from '@testing-library/dom'
import { expect, it, vi } from 'vitest'
import { getCacheFileName } from '@/common/js/util'
import { waitFor } from '@tests/app'
import { mountIn } from '@tests/component'
import CachedImage from './CachedImage.vue'

// The app looks for the browser's storage when it starts.
const caches = await vi.hoisted(async () => {
  const { Caches } = await import('@tests/caches')
  return (globalThis.caches = new Caches() as unknown as CacheStorage)
})

it('shows the remote picture once its copy was cleared', async () => {
  const src = 'https://media.test/lamp.webp'
  await (await caches.open('image')).put(`/${getCacheFileName(src)}`, new Response('lamp'))
  mountIn(CachedImage, { src })
  const picture = () => document.querySelector('img')!
  await waitFor(() => expect(picture().src).toMatch(/^blob:/))
  fireEvent.error(picture())
  await waitFor(() => expect(picture().src).toBe(src))
})
