import { beforeEach, describe, expect, it } from 'vitest'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { beSignedIn } from '@tests/app'
import { server } from '@tests/server'
import { badgeText, shortened, soldText, useFeed } from './feed'

// Three videos a page, 18 in all, numbered from 8001.
const video = (videoPublishId: number) => ({ videoPublishId })

let platform = ''

const feedFrom = (start?: number) =>
  useFeed({
    start: start === undefined ? undefined : video(start),
    pageSize: 3,
    ask: (pageNum, pageSize, options) =>
      SERVICE.POSTREQUEST(API.home.saleList, { platform, pageNum, pageSize }, options),
  })

async function begin(start?: number) {
  const feed = feedFrom(start)
  await feed.list.restart()
  const ids = () => feed.slides.value.map(({ id }) => id)
  /** As the finger does it: up to the next video, by this many pixels. */
  async function swipe(distance = 200) {
    await feed.touchEnd(-distance)
    const at = ids().indexOf(feed.current.value)
    feed.current.value = ids()[Math.max(at, 0) + 1] ?? ''
    await feed.change(1)
  }
  return { feed, ids, swipe }
}

beforeEach(beSignedIn)
beforeEach(() => void (platform = ''))

describe('the feed', () => {
  it.each([
    ['a video of the first page', 8002, ['video_8001', 'video_8002', 'video_8003']],
    ['a video further on', 8009, ['video_8009', 'video_8001', 'video_8002', 'video_8003']],
  ])('shows %s before the list has come, and goes on with it', async (_, start, slides) => {
    const feed = feedFrom(start)
    expect(feed.slides.value).toMatchObject([{ id: feed.current.value }])
    await feed.list.restart()
    expect(feed.slides.value.map(({ id }) => id)).toEqual(slides)
    expect(feed.current.value).toBe(`video_${start}`)
  })

  it('asks for more on a long swipe between the first and the last video', async () => {
    const { feed, ids } = await begin()
    await feed.touchEnd(-200)
    feed.current.value = 'video_8003'
    await feed.touchEnd(-200)
    feed.current.value = 'video_8002'
    await feed.touchEnd(-40)
    expect(ids()).toHaveLength(3)
    await feed.touchEnd(60)
    expect(ids()).toHaveLength(6)
  })

  it('asks again for the page that failed, also from the last video', async () => {
    const { feed, ids, swipe } = await begin()
    await swipe()
    server.failNext(API.home.saleList, { code: 500 })
    server.failNext(API.home.saleList, { code: 500 })
    await swipe()
    expect(ids()).toHaveLength(3)
    await feed.touchEnd(-200)
    expect(ids().slice(3)).toEqual(['video_8004', 'video_8005', 'video_8006'])
  })

  it('begins again behind its end, each slide with an id of its own', async () => {
    const { feed, ids, swipe } = await begin()
    for (let i = 1; i < 18; i++) await swipe()
    expect(feed.current.value).toBe('video_8018')
    expect(ids()).toHaveLength(21)
    expect(ids().slice(-3)).toEqual(['video_8001_2', 'video_8002_2', 'video_8003_2'])
  })

  it('starts over with another platform, without the video it was opened with', async () => {
    const { feed, ids } = await begin(8009)
    platform = 'youtube'
    await feed.startOver()
    expect(ids()).toEqual(['video_8004', 'video_8007', 'video_8011'])
  })
})

it.each([
  [10000, '10000'],
  [10001, '1.0001W'],
  [21840, '2.1840W'],
])('writes %i sold as %s', (count, text) => expect(soldText(count)).toBe(text))

it('cuts texts between characters', () => {
  expect(badgeText({ ...video(1), productTitle: '12345' }, 5)).toBe('12345')
  expect(badgeText({ ...video(1), productTitle: '', shortVideoName: '123456' }, 5)).toBe('12345...')
  expect(shortened('🍄🍄🍄', 2, '......')).toBe('🍄🍄......')
})
