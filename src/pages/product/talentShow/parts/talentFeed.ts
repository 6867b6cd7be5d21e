import { useFeed, type Feed } from '@/components/feed/feed'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { VideoFeedQuery } from '@/types/saleVideo'

const LISTS: string[] = [API.product.videoList, API.product.getVideo]

/** The videos that show a product, from the one that was tapped. Recordings of live rooms are named by `shortVideoId`. */
export function useTalentFeed(
  { videoData, params, pageNum = 1, httpsApi = '' }: VideoFeedQuery,
  idKey: 'videoPublishId' | 'shortVideoId',
): Feed {
  // Anybody can write a link, and the request has the member's session.
  const path = LISTS.includes(httpsApi) ? httpsApi : API.product.videoList
  const feed = useFeed({
    start: videoData?.[0],
    idKey,
    firstPages: pageNum,
    ask: (page, pageSize, options) =>
      SERVICE.POSTREQUEST(path, { pageSize, pageNum: page, ...params }, options),
  })
  void begin(feed)
  return feed
}

/** The videos that come after the tapped one are there before a swipe asks for them. */
async function begin({ list }: Feed) {
  await list.restart()
  if (list.status === 'more') await list.next()
}
