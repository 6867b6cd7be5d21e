import type { Work } from '@/common/js/work'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { sendRecord, useBeginning, useStoring, useWayToWork, type WorkDraft } from '../drafts'
import { isSized, useVideoSizes, type SizeField } from './sizes'

interface Submission<T extends { id: number }> {
  draft: WorkDraft<T>
  size: SizeField
  /** What the server gets of the record, all at once. */
  form: (record: T) => object
  storePath: string
  submitPath: string
  /** Opens the page that shows how far the generation is. */
  follow: (record: T) => void
}

/**
 * Hands what a member has described to AI, which begins its work. What was described is stored when the page is left,
 * unless AI works on it, or may.
 */
export function useSubmission<T extends { id: number } & Work & Partial<Record<SizeField, number>>>(
  submission: Submission<T>,
) {
  const { draft, size, form, storePath, submitPath, follow } = submission
  const sizes = useVideoSizes()
  const begin = useBeginning(draft)
  /** The attempt to have AI begin, forgotten once the server has refused it. */
  let submitted: ReturnType<typeof begin> | undefined

  /** A format that nobody has picked is sent, but is no change of the record: another phone may pick one. */
  const whole = (record: T) => ({ ...form(record), [size]: record[size] || sizes.data?.[0]?.value })
  const send = (path: string, options?: CallOptions) =>
    sendRecord(draft, (record) => SERVICE.POSTREQUEST(path, whole(record), options), options)

  /** Answers whether the server has it; before another page writes into the record it must. */
  const store = async (options?: CallOptions, path = storePath) => (await send(path, options))?.code === 0

  async function submit(): Promise<void> {
    if (!(await isSized(draft.data!, size, sizes))) return
    submitted = begin((_, options) => send(submitPath, options))
    const { isTaken, isUnclear } = await submitted
    if (isTaken) follow(draft.data!)
    else if (!isUnclear) submitted = undefined
  }

  useWayToWork(draft, follow)
  useStoring(draft, async (options) => {
    const outcome = submitted && (await submitted)
    // What may be at work already must not be described anew: the phone keeps it.
    return !outcome?.isTaken && !outcome?.isUnclear && store(options)
  })

  return { sizes, store, submit }
}
