import { watch } from 'vue'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { isOnTop, usePage } from '@/platform/pages'
import { VideoStatus } from '@/types/video'
import { isBegun, useStoring, type KeptDraft } from '../wizard'
import { isSized, type SizeField } from './sizes'

interface Submission<T extends object> {
  draft: KeptDraft<T>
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
 * unless it was submitted.
 */
export function useSubmission<T extends { status?: VideoStatus } & Partial<Record<SizeField, number>>>(
  submission: Submission<T>,
) {
  const page = usePage()
  const { draft, size, form, storePath, submitPath, follow } = submission
  let isSubmitted: boolean | Promise<boolean> = false

  const send = (path: string, options?: CallOptions) =>
    draft.save(
      draft.data ? form(draft.data) : {},
      (body) => SERVICE.POSTREQUEST(path, body, options),
      options,
    )

  /** Answers whether the server has it; before another page writes into the record it must. */
  const store = async (options?: CallOptions, path = storePath) => (await send(path, options))?.code === 0

  async function submit(): Promise<void> {
    if (!(await isSized(draft.data!, size)) || !isOnTop(page)) return
    isSubmitted = isBegun(draft, send(submitPath))
    if (await isSubmitted) follow(draft.data!)
  }

  // A running task must not be described anew.
  watch(
    () => draft.data?.status === VideoStatus.generating,
    (isRunning) => {
      if (!isRunning) return
      isSubmitted = true
      follow(draft.data!)
    },
  )

  // The page can be left before a submit is answered.
  useStoring(draft, async (options) => (await isSubmitted) || store(options))

  return { store, submit }
}
