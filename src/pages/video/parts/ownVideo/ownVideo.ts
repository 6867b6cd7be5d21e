import { ref, shallowRef, watch } from 'vue'
import { LANMSG } from '@/app/store'
import { uploadMedia } from '@/common/js/cosUpload'
import { inPlace } from '@/common/js/loaded'
import { useFaceAuth } from '@/common/js/questions'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { useAsk } from '@/platform/pages'
import type { PickedVideo } from '@/platform/pickers'
import { Check, type ReplyEnvelope } from '@/types/reply'
import { VideoSize, type DigitalVideo } from '@/types/video'
import type { VideoDraft } from '../drafts'
import { isPaidFor } from '../wizard'

/** A video of the member's own as the picture of a digital video, from its pick until the server has it. */
export function useOwnVideo(draft: VideoDraft) {
  const ask = useAsk()
  const askForAuthorization = useFaceAuth()
  const picked = shallowRef<PickedVideo>()
  const isSaved = ref(false)
  let saving: Promise<ReplyEnvelope | undefined> | undefined

  // The next save brings the format along if this one fails.
  watch(
    () => draft.data && !isPaidFor(draft.data) && !draft.data.videoSize && draft.data.id,
    (id) => id && void draft.save({ id, videoSize: VideoSize.portrait }, saveQuietly, inPlace(false)),
  )

  async function send(
    fields: Partial<DigitalVideo>,
    givenUp?: AbortSignal,
  ): Promise<ReplyEnvelope | undefined> {
    if (!picked.value) return { code: 0 }
    const url = (await uploadMedia(picked.value, 'video', givenUp))?.url
    if (!url || !draft.data) return
    const { videoSize = VideoSize.portrait } = draft.data
    const reply = await draft.saveStep({ videoSize, peopleMakingSource: url, ...fields }, 2)
    if (reply?.code !== 0) return reply
    // From here on the record tells which one it is: another phone may choose another.
    picked.value = undefined
    isSaved.value = true
    return reply
  }

  return {
    /** The one that the member has picked here. */
    picked,
    /** The record has got its video here. */
    isSaved,
    /**
     * Saves what was picked, if anything is new, with these fields; another call meanwhile waits for the same answer.
     * Nothing comes back where the member has been told of a failure.
     */
    save: (fields: Partial<DigitalVideo>, givenUp?: AbortSignal) =>
      (saving ??= send(fields, givenUp).finally(() => (saving = undefined))),
    /** Whether the member can go on after this answer; else a dialog tells why not. */
    async isTaken({ code }: ReplyEnvelope): Promise<boolean> {
      if (code === Check.authorization) await askForAuthorization()
      if (code === Check.face) {
        // The server may not have kept what it has refused, and a new record is sent anew.
        picked.value = picked.value && { ...picked.value }
        const { makeVideoVideoWarnTit, makeVideoVideoWarnTips, makeVideoVideoWarnBtn } = LANMSG.videoPage
        await ask({
          title: makeVideoVideoWarnTit,
          content: makeVideoVideoWarnTips,
          confirmText: makeVideoVideoWarnBtn,
          showCancel: false,
        })
      }
      return code !== Check.authorization && code !== Check.face
    },
  }
}

const saveQuietly = (fields: object) =>
  SERVICE.POSTREQUEST(API.video.edit, fields, { showLoading: false, showError: false, showNoAnswer: false })
