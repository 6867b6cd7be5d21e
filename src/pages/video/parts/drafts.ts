import { watch } from 'vue'
import { useDraft, useSharedDraft, type Draft, type KeptDraft } from '@/common/js/draft'
import { queueOf, type SaveQueue } from '@/common/js/editedRecord'
import type { Failure } from '@/common/js/loaded'
import { AIGC_VIDEO, DIGITAL_VIDEO, PICTURES, type RecordKind } from '@/common/js/records'
import { saveAigcRecord } from '@/common/js/util'
import { allAnswered } from '@/config/service/changes'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import { isOnTop, onHide, onShow, onUnload, usePage } from '@/platform/pages'
import { runtime } from '@/platform/shell'
import type { ReplyEnvelope } from '@/types/reply'
import type { DigitalVideo } from '@/types/video'
import { useWork, type Act, type Beginning } from './work'

export type WorkDraft<T extends object> = KeptDraft<T> & {
  /** Has AI work on it, once. */
  begin: ReturnType<typeof useWork<T>>
}

/**
 * The digital video that a page was opened for by its `id`. The page holds no other state of it: each showing loads the
 * record anew, and each step saves its own fields with `draft.save(fields, saveVideoEdit)`.
 */
export function useVideoDraft(written?: () => Partial<DigitalVideo>) {
  return useRecord(DIGITAL_VIDEO, written)
}

/** The same record for the pages of videos made by AI, which store it by themselves. */
export function useAigcDraft() {
  return useSharedRecord(AIGC_VIDEO)
}

/** The record of pictures made by AI, whose pages store it by themselves too. */
export function useImageDraft() {
  return useSharedRecord(PICTURES)
}

/**
 * Sends such a record whole, as the server has it now but for what was changed here. An app that goes to the background does
 * not wait to hear that: then only the changes go out, or an old record would take back what AI has made since.
 */
export function sendRecord<T extends { id: number }>(
  draft: Draft<T>,
  send: (record: T) => Promise<ReplyEnvelope | undefined>,
  options?: CallOptions,
): Promise<ReplyEnvelope | undefined> {
  const isOld = document.hidden
  const changed = ({ id, ...record }: T) =>
    Object.fromEntries([
      ['id', id],
      ...Object.entries(record).filter(([key]) => key in draft.changes()!),
    ]) as T
  return draft.saveWhole({}, (record) => send(isOld ? changed(record) : record), options)
}

/** Stores a video made by AI; answers whether the server has it. */
export async function isStored<T extends DigitalVideo>(
  draft: Draft<T>,
  options?: CallOptions,
): Promise<boolean> {
  return (await sendRecord(draft, (record) => saveAigcRecord(record, options), options))?.code === 0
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

/** The draft of the record that the page's query names; the page asks what becomes of its changes, or has none. */
export function useRecord<T extends object>(kind: RecordKind<T>, written?: () => Partial<T>): WorkDraft<T> {
  const { path } = usePage().config
  return useOpened(kind, (id, queue) =>
    useDraft([path, id], (options) => kind.load(id, options), { written, queue }),
  )
}

/** The same for pages that store the record by themselves, which share it. */
export function useSharedRecord<T extends object>(kind: RecordKind<T>): WorkDraft<T> {
  return useOpened(kind, (id, queue) =>
    useSharedDraft([kind.name, id], (options) => kind.load(id, options), { queue }),
  )
}

function useOpened<T extends object>(
  kind: RecordKind<T>,
  open: (id: string, queue: SaveQueue) => KeptDraft<T>,
): WorkDraft<T> {
  const { query } = usePage()
  const id = query.id ?? query.shortVideoId ?? query.cutId ?? ''
  const draft = open(id, queueOf(kind.name, id))
  if (id) onShow(draft.load)
  const failure: Failure | undefined = id ? undefined : 'nothing'
  return Object.assign(draft, { failure, begin: useWork(kind, id) })
}

/**
 * For a page on which a member describes a work and has AI begin. What has been made since the member came here, from another
 * phone, leads to its result, also where a browser has loaded the page anew: only who comes from a result wants another.
 */
export function useBeginning<T extends object>(draft: WorkDraft<T>, act: Act<T>) {
  const page = usePage()
  watch(
    () => draft.data !== undefined,
    (hasCome) => {
      if (hasCome) page.query = { made: act.workOf(draft.data!), ...page.query }
    },
    { immediate: true },
  )
  return (send: Beginning<T>['send']) => draft.begin({ act, send, found: page.query.made })
}
