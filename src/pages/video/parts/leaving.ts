import { onBack } from '@/platform/pages'

/**
 * What happens when the member leaves a step by the arrow of its bar or the phone's back key. As long as that runs, the
 * answer to an earlier tap must not lead on.
 */
export function useLeaving(run: () => Promise<void>) {
  let isLeaving = false

  async function leave() {
    isLeaving = true
    await run()
    isLeaving = false
  }

  onBack(({ from }) => {
    if (from === 'user') void leave()
    return from === 'user'
  })
  return { leave, isLeaving: () => isLeaving }
}
