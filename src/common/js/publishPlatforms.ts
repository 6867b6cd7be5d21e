import { computed, reactive, ref } from 'vue'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { onPullDown, onShow } from '@/platform/pages'
import type { DictItem } from '@/types/dict'
import { useLoaded } from './loaded'

/** The dictionary of the platforms that videos are published on. */
export const usePlatforms = () =>
  useLoaded<DictItem[]>([], (options) =>
    SERVICE.GETREQUEST(API.send.platformList, { dictType: 'sys_publish_platform' }, options),
  )

/** The platforms that videos are published on, and the one whose videos are shown: the first until another is chosen. */
export function usePublishPlatforms(asked?: string) {
  const platforms = usePlatforms()
  void platforms.load()
  const loadMissing = () => platforms.failure && void platforms.load()
  onShow(loadMissing)
  onPullDown(loadMissing)

  const chosen = ref(asked)
  return reactive({
    platforms,
    /** Missing until it is known; '' where there are no platforms. */
    current: computed({
      get: () => chosen.value ?? (platforms.data && (platforms.data[0]?.dictValue ?? '')),
      set: (platform) => (chosen.value = platform),
    }),
  })
}
