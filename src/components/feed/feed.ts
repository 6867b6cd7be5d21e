import { computed, ref } from 'vue'
import { usePagedList, type PagedListOptions } from '@/common/js/pagedList'
import { bridge } from '@/platform/webView/bridge'
import type { SaleVideo, VideoFeedQuery } from '@/types/saleVideo'

export interface FeedSlide {
  id: string
  video: SaleVideo
}

type IdKey = 'videoPublishId' | 'shortVideoId'

interface FeedOptions extends Pick<PagedListOptions<SaleVideo>, 'ask' | 'pageSize' | 'firstPages'> {
  /** The feed begins with this one. */
  start?: SaleVideo
  /** Names a video. */
  idKey?: IdKey
}

/** Pixels; shorter moves of the finger ask for no further videos. */
const THRESHOLD = 50

/** The videos of a feed and the one shown. More are asked for while there is still one to come. */
export function useFeed({ start, idKey = 'videoPublishId', ...paging }: FeedOptions) {
  const { pageSize = 10, firstPages = 1 } = paging
  const startVideo = ref(start)
  /** The id of the slide shown; the first slide as long as none has it. */
  const current = ref(slidesOf(start ? [start] : [], idKey)[0]?.id ?? '')
  const list = usePagedList<SaleVideo>(paging)

  const slides = computed(() => {
    const first = startVideo.value
    const isListed = list.rows
      .slice(0, pageSize * firstPages)
      .some((video) => video[idKey] === first?.[idKey])
    return slidesOf(first && !isListed ? [first, ...list.rows] : list.rows, idKey)
  })
  const index = () =>
    Math.max(
      0,
      slides.value.findIndex(({ id }) => id === current.value),
    )

  return {
    slides,
    current,
    list,
    /** For another question: from the first video of its answer. */
    async startOver(): Promise<void> {
      startVideo.value = undefined
      current.value = ''
      await list.restart()
    },
    /** The finger has left the slide, before another one comes. */
    async touchEnd(distance: number): Promise<void> {
      const isMiddle = index() > 0 && index() < slides.value.length - 1
      if (Math.abs(distance) > THRESHOLD && (isMiddle || list.status === 'failed')) await list.next()
    },
    /** Behind the last video the feed goes on: with further ones, or with the newest once more. */
    async change(step: 1 | -1): Promise<void> {
      if (step < 0 || index() < slides.value.length - 1) return
      if (list.status === 'noMore') await list.again()
      else await list.next()
    },
  }
}

export type Feed = ReturnType<typeof useFeed>

/**
 * What a page of the website shows as its feed. Anybody can write an address: words and videos of its own come only from the
 * app around the page. A text that is no JSON opens the feed as if there were none.
 */
export function readFeedQuery(text = ''): VideoFeedQuery | undefined {
  try {
    const { tabTitle, videoData, ...list } = JSON.parse(text) as VideoFeedQuery
    return bridge.embedded ? { ...list, tabTitle, videoData } : list
  } catch {
    return undefined
  }
}

/** A video can come more than once; each of its slides has an id of its own. */
function slidesOf(videos: readonly SaleVideo[], idKey: IdKey): FeedSlide[] {
  const times = new Map<unknown, number>()
  return videos.map((video) => {
    const id = video[idKey]
    const time = (times.get(id) ?? 0) + 1
    times.set(id, time)
    return { id: `video_${id}${time > 1 ? `_${time}` : ''}`, video }
  })
}

/** The name of the product as the badge shows it. */
export function badgeText(
  { productTitle, shortVideoName, shortVideoDesc }: SaleVideo,
  length: number,
): string {
  return shortened(productTitle || shortVideoName || shortVideoDesc || '', length, '...')
}

export function soldText(count: number): string {
  return count > 10_000 ? `${(count / 10_000).toFixed(4)}W` : String(count)
}

/** The beginning of a long text. Characters count as they are read, so that no emoji is cut in two. */
export function shortened(text: string, length: number, mark: string): string {
  const characters = [...text]
  return characters.length > length ? characters.slice(0, length).join('') + mark : text
}
