import { reactive } from 'vue'
import { loadPlatformList } from '@/common/js/util'
import { API } from '@/config/api'
import { getPlatforms } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { setStorageValue } from '@/platform/storage'
import type { DictItem } from '@/types/dict'
import type { ProductItem } from '@/types/product'
import type { SaleVideo } from '@/types/saleVideo'
import type { VideoPublish } from '@/types/videoPublish'
import { useTopList } from './topList'

export interface PlatformSelect {
  /** The chosen platform. */
  value?: string
  range: { text: string; value: string }[]
}

/** The publishing platform of the home page and the lists that are loaded for it. */
export function usePlatformLists() {
  const information = reactive<PlatformSelect>({ range: [] })
  const hotData = useTopList<ProductItem>(API.home.hotSaleTop, retry)
  const HighGoodsList = useTopList<ProductItem>(API.home.highProfitTop, retry)
  const ExpVideoList = useTopList<SaleVideo>(API.home.videoSaleTop, retry)
  const MyReleaseList = useTopList<VideoPublish>(API.home.videoPublishTop, retry)
  const lists = [hotData, HighGoodsList, ExpVideoList, MyReleaseList]

  /** Begins with the first platform. Where the platforms are known from before, the lists need not wait for them. */
  async function getplatform() {
    showPlatforms(getPlatforms() || [])
    const first = information.range[0]?.value
    information.value = first
    if (first) init()

    const platforms = await loadPlatformList()
    if (!platforms) {
      if (!first) lists.forEach((list) => list.fail())
      return
    }
    setStorageValue(STORAGE.platforms, platforms)
    showPlatforms(platforms)
    const loaded = information.value
    // What the member chose meanwhile stays where it is still offered.
    const isKept = loaded !== first && information.range.some(({ value }) => value === loaded)
    if (!isKept) information.value = information.range[0]?.value
    if (!first || information.value !== loaded) init()
  }

  function showPlatforms(platforms: DictItem[]) {
    information.range = platforms.map(({ dictLabel, dictValue }) => ({ text: dictLabel, value: dictValue }))
  }

  function changePlatform(platform: string) {
    information.value = platform
    init()
  }

  function init() {
    lists.forEach((list) => void list.load(information.value))
  }

  /** What failed may have been the platforms. */
  function retry() {
    if (information.range.length) init()
    else void getplatform()
  }

  return {
    information,
    hotData,
    HighGoodsList,
    ExpVideoList,
    MyReleaseList,
    getplatform,
    changePlatform,
    init,
  }
}
