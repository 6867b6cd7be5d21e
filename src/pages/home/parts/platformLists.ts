import { computed, reactive, shallowRef } from 'vue'
import { useLoaded } from '@/common/js/loaded'
import { usePlatforms } from '@/common/js/publishPlatforms'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { DictItem } from '@/types/dict'
import type { ProductItem } from '@/types/product'
import type { SaleVideo } from '@/types/saleVideo'
import type { VideoPublish } from '@/types/videoPublish'

export interface PlatformSelect {
  /** The chosen platform. */
  value?: string
  /** Missing until they are known. */
  range?: { text: string; value: string }[]
}

/** What the blocks of the home page show: the best rows of one platform. */
function listsOf(platform?: string) {
  const top = <Row extends object>(path: string) =>
    useLoaded<Row[]>([], (options) => SERVICE.POSTREQUEST(path, { platform: platform ?? null }, options))
  // Asked for in this order, that of the page.
  return {
    ExpVideoList: top<SaleVideo>(API.home.videoSaleTop),
    hotData: top<ProductItem>(API.home.hotSaleTop),
    HighGoodsList: top<ProductItem>(API.home.highProfitTop),
    MyReleaseList: top<VideoPublish>(API.home.videoPublishTop),
  }
}

/** The publishing platform of the home page and the lists that are loaded for it. */
export function usePlatformLists() {
  const information = reactive<PlatformSelect>({})
  const lists = shallowRef(listsOf())
  const platforms = usePlatforms()

  /** Begins with the first platform. Where the platforms are known from before, the lists need not wait for them. */
  async function getplatform() {
    const first = showPlatforms(platforms.data)
    if (first) changePlatform(first)

    await platforms.load()
    if (platforms.failure || !platforms.data) return
    const newFirst = showPlatforms(platforms.data)
    // What the member chose meanwhile stays where it is still offered.
    const { value, range } = information
    const isKept = value !== first && range?.some((option) => option.value === value)
    if (!first || !(isKept || value === newFirst)) changePlatform(newFirst)
  }

  /** Answers the first one. */
  function showPlatforms(rows?: DictItem[]): string | undefined {
    information.range = rows?.map(({ dictLabel, dictValue }) => ({ text: dictLabel, value: dictValue }))
    return rows?.[0]?.dictValue
  }

  function changePlatform(platform?: string) {
    // Rows of another platform never stand in for those that are on their way.
    if (platform !== information.value) lists.value = listsOf(platform)
    information.value = platform
    init()
  }

  function init() {
    for (const list of Object.values(lists.value)) void list.load()
  }

  return {
    information,
    lists,
    /** Why there is no platform to load anything for. */
    failure: computed(() => (information.range ? undefined : platforms.failure)),
    getplatform,
    changePlatform,
    init,
  }
}
