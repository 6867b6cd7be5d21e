import { useLoaded } from '@/common/js/loaded'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { ReplaceTypeOption } from '@/types/video'

/** What AI can replace in a video, as the server offers it. */
export function useReplaceTypes() {
  const types = useLoaded<ReplaceTypeOption[]>([], (options) =>
    SERVICE.GETREQUEST(API.video.aigc.replaceTypes, {}, options),
  )
  void types.load()
  return types
}
