import { useDraft, type Draft, type KeptDraft } from '@/common/js/draft'
import type { Failure } from '@/common/js/loaded'
import { loadAigcDetail, loadAigcImageDetail, loadVideoDetail } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { allAnswered } from '@/config/service/changes'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import { isOnTop, onHide, onShow, onUnload, usePage } from '@/platform/pages'
import { runtime } from '@/platform/shell'
import type { AigcTask, DigitalVideo } from '@/types/video'
import { useWork, type Load } from './work'

export interface WorkDraft<T extends object> extends KeptDraft<T> {
  /** Has AI work on it, once. */
  begin: ReturnType<typeof useWork<T>>
}

/**
 * The digital video that a page was opened for by its `id`. The page holds no other state of it: each showing loads the
 * record anew, and each step saves its own fields with `draft.save(fields, saveVideoEdit)`.
 */
export function useVideoDraft(written?: () => Partial<DigitalVideo>) {
  return useRecord(loadVideoDetail, written)
}

/** The same record for the pages of videos made by AI, which save it whole. */
export function useAigcDraft() {
  return useRecord(loadAigcDetail)
}

/** The record of pictures made by AI. */
export function useImageDraft() {
  return useRecord(loadAigcImageDetail)
}

/** Stores such a record; answers whether the server has it. */
export async function isStored(draft: Draft<AigcTask>, options?: CallOptions): Promise<boolean> {
  const record = { ...draft.data, shortVideoId: draft.data?.id }
  const send = (body: object) => SERVICE.POSTREQUEST(API.video.aigc.updateDraft, body, options)
  const reply = await draft.save(record, send, options)
  return reply?.code === 0
}

/**
 * For a page that saves the whole record. What the member has changed is stored when the page is left, and when the app is:
 * phones end it while a picture is taken. What the server does not take then stays on the phone.
 *
 * Pages above change the record too: it takes no taps until their news have come, or a video added to an old list would take
 * theirs back.
 */
export function useStoring<T extends object>(
  draft: KeptDraft<T>,
  store: (options: CallOptions) => Promise<boolean>,
): void {
  async function storeChanges() {
    if (!draft.isChanged()) return
    // The page may be opened again before the answer has come.
    draft.keep()
    await store({ showLoading: false })
    draft.keep()
  }
  onHide(() => void storeChanges())
  onUnload(() => void storeChanges())

  const page = usePage()
  let wasCovered = false
  // A page in a frame is the only one there; those of the app cover it.
  onHide(() => (wasCovered = runtime() === 'embedded' || !isOnTop(page)))
  onShow(() => wasCovered && void loading.during(allAnswered().then(() => draft.news)))
}

/** The draft of the record that the page's query names. */
export function useRecord<T extends object>(load: Load<T>, written?: () => Partial<T>): WorkDraft<T> {
  const { config, query } = usePage()
  const id = query.id ?? query.shortVideoId ?? query.cutId ?? ''
  const draft = useDraft([config.path, id], (options) => load(id, options), written)
  if (id) onShow(draft.load)
  const failure: Failure | undefined = id ? undefined : 'nothing'
  return Object.assign(draft, { failure, begin: useWork(id, load) })
}
