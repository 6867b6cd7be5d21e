import userEvent from '@testing-library/user-event'
import { beforeEach, describe, expect, it, vi } from 'vitest'
import { openPage, page, see, tap, toastText, waitFor } from '@tests/app'
import { shareText } from './parts/areas'

// The app looks for the browser's storage when it starts.
const caches = await vi.hoisted(async () => {
  const { Caches } = await import('@tests/caches')
  return (globalThis.caches = new Caches() as unknown as CacheStorage)
})

const KILOBYTES = { temp: 1, video: 3, image: 2 }

describe('cache management', () => {
  beforeEach(async () => {
    for (const [folder, size] of Object.entries(KILOBYTES)) {
      const headers = { 'content-length': String(size * 1024) }
      await (await caches.open(folder)).put('/copy', new Response('', { headers }))
    }
    await openPage('pages/my/cache/index')
    await see('6 KB')
  })

  /** Those of the cache, the videos and the pictures. */
  const buttons = () => page().getAllByRole<HTMLButtonElement>('button', { name: '清除' })

  it('clears temporary files at once, and videos once the member has agreed', async () => {
    await userEvent.click(buttons()[0]!)
    await see('5 KB')
    expect(toastText()).toBe('清除成功')

    await userEvent.click(buttons()[1]!)
    await see('确认删除这些缓存码？')
    await tap('取消')
    expect(buttons().map(({ disabled }) => disabled)).toEqual([true, false, false])
    await userEvent.click(buttons()[1]!)
    await tap('确定')
    await waitFor(() => expect(page().getAllByText('2 KB')).toHaveLength(2))
    expect(buttons().map(({ disabled }) => disabled)).toEqual([true, true, false])
  })

  it('says that nothing was cleared, and keeps the figures', async () => {
    vi.spyOn(await caches.open('temp'), 'delete').mockRejectedValueOnce(new Error('no storage'))
    await userEvent.click(buttons()[0]!)
    await waitFor(() => expect(toastText()).toBe('清除失败'))
    await see('6 KB')
  })
})

it.each([
  [0.4, '不足 1% '],
  [12.5, '12.50%'],
])('writes a share of %d % as "%s"', (percent, text) => expect(shareText(percent)).toBe(text))
