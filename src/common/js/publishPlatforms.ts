import { computed, reactive, ref, shallowRef } from 'vue'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { getPlatforms, onSignOut } from '@/config/session'
import { STORAGE } from '@/config/storage'
import { onPullDown, onShow } from '@/platform/pages'
import { setStorageValue } from '@/platform/storage'
import type { DictItem } from '@/types/dict'
import { useLoaded } from './loaded'

/** The dictionary of the platforms that videos are published on: until it has come, as the phone knows it from before. */
export const usePlatforms = () =>
  useLoaded<DictItem[]>(
    [],
    async (options) => {
      const query = { dictType: 'sys_publish_platform' }
      const reply = await SERVICE.GETREQUEST<DictItem[]>(API.send.platformList, query, options)
      if (reply?.code === 0) setStorageValue(STORAGE.platforms, reply.data ?? [])
      return reply
    },
    { known: getPlatforms() || undefined },
  )

/** What was published last, by the platform of its first account: there the member looks for it. */
export const newestPublication = shallowRef<{ platform?: string }>({})
onSignOut(() => (newestPublication.value = {}))

/**
 * The platforms that videos are published on, and the one whose videos are shown: the first until another is chosen, and
 * where that is no longer offered.
 */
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
      get: () => {
        if (!platforms.data) return chosen.value
        // Accounts may spell their platform in another case.
        const isChosen = ({ dictValue }: DictItem) => dictValue.toLowerCase() === chosen.value?.toLowerCase()
        return (platforms.data.find(isChosen) ?? platforms.data[0])?.dictValue ?? ''
      },
      set: (platform) => (chosen.value = platform),
    }),
  })
}
