import { useWayBack } from '@/platform/pages'

/**
 * What happens when the member leaves a step by the arrow of its bar or the phone's back key. As long as that runs, the
 * answer to an earlier tap must not lead on.
 */
export function useLeaving(run: () => Promise<void>) {
  let isLeaving = false

  const leave = useWayBack(async () => {
    isLeaving = true
    await run()
    isLeaving = false
  })
  return { leave, isLeaving: () => isLeaving }
}
