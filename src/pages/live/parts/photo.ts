import { computed, onUnmounted, shallowRef } from 'vue'
import { chooseMedia } from '@/common/js/cosUpload'
import { API } from '@/config/api'
import { uploadToDevice } from '@/config/service/devices'
import { releaseFile } from '@/platform/files'
import type { PickedFile } from '@/platform/pickers'
import { LiveBgType } from '@/types/live'
import type { PhoneLive } from './phoneLive'

/** The photo of the empty room, without which the AI live server can't put another background in its place. */
export function useBackgroundPhoto() {
  const picked = shallowRef<PickedFile>()
  /** The session whose server has one. */
  let sentFor: string | undefined

  function replace(next?: PickedFile) {
    releaseFile(picked.value?.path ?? '')
    picked.value = next
  }
  onUnmounted(replace)

  return {
    /** The address of what the member has picked and not sent yet. */
    bgUrl: computed(() => picked.value?.path),

    isMissing: ({ liveSessionNo }: PhoneLive, bgType: number | undefined) =>
      bgType === LiveBgType.virtual && sentFor !== liveSessionNo,

    async pick(): Promise<void> {
      const next = await chooseMedia('image')
      if (next) replace(next)
    },

    drop: () => replace(),

    /** Answers whether the server has taken it, and the member has not withdrawn it meanwhile. A failure has been told. */
    async send({ webUrl, liveSessionNo }: PhoneLive): Promise<boolean> {
      const photo = picked.value
      if (!photo) return false
      const { path: file, name } = photo
      const type = name.split('.').at(-1) ?? ''
      const isTaken = await uploadToDevice({
        url: webUrl + API.live.device.background,
        file,
        field: 'data',
        form: [
          ['program_id', liveSessionNo],
          ['type', type],
        ],
      })
      if (!isTaken || picked.value !== photo) return false
      sentFor = liveSessionNo
      replace()
      return true
    },
  }
}
