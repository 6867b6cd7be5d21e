import userEvent from '@testing-library/user-event'
import { beforeEach, describe, expect, it } from 'vitest'
import { API } from '@/config/api'
import { stack } from '@/platform/pages'
import type { SaleVideo, VideoFeedQuery } from '@/types/saleVideo'
import { beSignedIn, bodiesAt, openFramed, openPage, page, see, tap, waitFor } from '@tests/app'
import { topPage } from '@tests/component'
import { reachEnd } from '@tests/intersection'

const [earbuds, lamp] = [5004, 5001]

beforeEach(beSignedIn)

/** What the page of the feed gets when this video is tapped. */
async function tapVideo(name: string): Promise<VideoFeedQuery> {
  await userEvent.click(await waitFor(() => page().getByLabelText(name)))
  const { route, query } = stack().at(-1)!
  expect(route).toBe('pages/product/talentShow/videoPlay')
  return JSON.parse(query.detail!) as VideoFeedQuery
}

/** The slides that the feed has built: the current one and its neighbours. */
const slides = () =>
  [...topPage().querySelectorAll('video')].map((video) => ({
    id: Number(video.parentElement!.id.replace('video_', '')),
    isCurrent: Boolean(video.closest('.current')),
  }))

describe('a video of the list', () => {
  it('plays in its place among all that were loaded', async () => {
    await openPage('pages/product/talentShow/index', { productId: earbuds })
    for (const last of ['第16场 直播回放', '第6场 直播回放', '第1场 直播回放']) {
      await waitFor(() => page().getByLabelText(last))
      reachEnd()
    }
    const detail = await tapVideo('第14场 直播回放')
    expect(detail).toMatchObject({ platform: 'live', playSet: 11, pageNum: 3 })

    const bodies = bodiesAt(API.product.videoList)
    await openFramed('pages/product/talentShow/videoH5', { detail: JSON.stringify(detail) })
    await waitFor(() => expect(slides()).toHaveLength(3))
    expect(bodies).toEqual([{ pageNum: 1, pageSize: 30, productId: String(earbuds) }])
    const id = detail.videoData![0]!.shortVideoId!
    expect(slides()).toEqual([
      { id: id - 1, isCurrent: false },
      { id, isCurrent: true },
      { id: id + 1, isCurrent: false },
    ])
  })

  it('of a platform is followed by those of that platform', async () => {
    await openPage('pages/product/talentShow/index', { productId: lamp })
    await tap('Youtube')
    const detail = await tapVideo('十五平小房间改造 第一件就买它')
    const bodies = bodiesAt(API.product.getVideo)
    await openFramed('pages/product/talentShow/videoH5', { detail: JSON.stringify(detail) })
    await see('复古蘑菇小夜灯 触控...')
    await waitFor(() => expect(bodies).toMatchObject([{ productId: String(lamp), platform: 'youtube' }]))
  })
})

it('shows the same platform after a reload', async () => {
  await openPage('pages/product/talentShow/index', { productId: lamp })
  await tap('Youtube')
  await openPage('pages/product/talentShow/index', stack().at(-1)?.query)
  await waitFor(() => page().getByRole('tab', { name: 'Youtube', selected: true }))
  await waitFor(() => page().getByLabelText('十五平小房间改造 第一件就买它'))
})

it('goes on with the next page when the first ones do not hold all videos', async () => {
  const bodies = bodiesAt(API.product.videoList)
  const detail = { platform: 'live', params: { productId: lamp }, pageNum: 1 }
  await openFramed('pages/product/talentShow/videoH5', { detail: JSON.stringify(detail) })
  await waitFor(() => expect(bodies).toMatchObject([{ pageNum: 1 }, { pageNum: 2 }]))
})

it('asks no other list than those of a product, whatever a link says', async () => {
  const foreign = bodiesAt('/member/video/saleList')
  const videoData: SaleVideo[] = [{ videoPublishId: 1, shortVideoId: 1 }]
  const detail = { platform: 'tiktok', httpsApi: '/member/video/saleList', videoData }
  await openFramed('pages/product/talentShow/videoH5', { detail: JSON.stringify(detail) })
  await waitFor(() => expect(slides()).toHaveLength(1))
  expect(foreign).toEqual([])
})
