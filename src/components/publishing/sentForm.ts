import { useOnce } from '@/common/js/once'
import { useUnsaved } from '@/common/js/unsaved'
import { onShow, useNavigation } from '@/platform/pages'

interface Sending {
  /** The server has not answered an attempt with this form: the videos may have gone out. */
  isUnclear: boolean
  isSent: boolean
}

/** The form of a page that publishes something, which `of` names. It outlives a reload, and goes out once. */
export function useSentForm<Own extends object>(of: unknown[], blank: Own) {
  const { back } = useNavigation()
  const once = useOnce()
  const { form, forget } = useUnsaved(of, { ...blank, isUnclear: false, isSent: false })
  const sending: Sending = form

  // Whoever comes back to it has nothing more to send.
  onShow(() => {
    if (sending.isSent) back()
  })

  return {
    form,

    async publish(act: Parameters<typeof once>[0]) {
      // Also for whoever leaves, or loads the page anew, instead of waiting.
      sending.isUnclear = true
      const outcome = await once(act)
      sending.isUnclear = outcome.isUnclear
      if (outcome.isTaken) {
        sending.isSent = true
        forget()
      }
      return outcome
    },
  }
}
