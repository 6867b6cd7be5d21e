import { LANMSG } from '@/app/store'
import { useOnce } from '@/common/js/once'
import { useUnsaved } from '@/common/js/unsaved'
import { isOnTop, onShow, useNavigation, usePage } from '@/platform/pages'

interface Sending {
  /** The server has not answered an attempt with this form: the videos may have gone out. */
  isUnclear: boolean
  isSent: boolean
}

type Act = Parameters<ReturnType<typeof useOnce>>[0]

/** The form of a page that publishes something, which `of` names. It outlives a reload, and goes out once. */
export function useSentForm<Own extends object>(of: unknown[], blank: Own) {
  const page = usePage()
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

    /**
     * Where something else has gone out meanwhile than what the member has written now, and `act` names as its `form`, the
     * member is asked; `listTitle` is the other answer, and leads to what has gone out.
     */
    async publish(act: Act & { form: unknown }, listTitle: string) {
      // Also for whoever leaves, or loads the page anew, instead of waiting.
      sending.isUnclear = true
      const another = {
        content: LANMSG.send.publishedBefore,
        confirmText: LANMSG.send.publishAgain,
        cancelText: listTitle,
      }
      const outcome = await once({ ...act, another })
      sending.isUnclear = outcome.isUnclear
      if (outcome.isTaken) {
        // A page that was opened anew meanwhile may be correcting what this one has sent.
        sending.isSent = isOnTop(page)
        forget()
      }
      return outcome
    },
  }
}
