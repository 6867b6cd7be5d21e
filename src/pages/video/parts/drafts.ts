import { watch } from 'vue'
import { useDraft, useSharedDraft, type Draft, type KeptDraft } from '@/common/js/draft'
import type { Failure } from '@/common/js/loaded'
import type { Loadable } from '@/common/js/loadable'
import { AIGC_VIDEO, DIGITAL_VIDEO, PICTURES, type RecordKind } from '@/common/js/records'
import { queueOf } from '@/common/js/saveQueue'
import { fieldsOf, saveAigcRecord, saveVideoEdit, showToast } from '@/common/js/util'
import {
  GENERATING,
  isGenerating,
  unlessGenerating,
  useWork,
  type Beginning,
  type Work,
} from '@/common/js/work'
import { allAnswered } from '@/config/service/changes'
import type { CallOptions } from '@/config/service/reply'
import { systemText } from '@/platform/locale'
import { loading } from '@/platform/notice'
import { isOnTop, onHide, onShow, onUnload, useNavigation, usePage } from '@/platform/pages'
import { runtime } from '@/platform/shell'
import type { ReplyEnvelope } from '@/types/reply'
import type { AigcTask, AiImageTask, DigitalVideo } from '@/types/video'
import { dubbingWayOf } from './results'
import { useFollow } from './way'
import { isPaidFor, raisedStep } from './wizard'

export type WorkDraft<T extends object> = KeptDraft<T> & {
  /** Has AI work on it, once. */
  begin: ReturnType<typeof useWork<T>>
}

export interface VideoDraft extends WorkDraft<DigitalVideo> {
  /**
   * Saves what a step has of the record, and how far that is then. Its fields belong together: where none of them was changed
   * here, they go out as another page or phone may have left them since. A function tells them by what the server has now.
   */
  saveStep: (
    fields: Partial<DigitalVideo> | ((newest: DigitalVideo) => Partial<DigitalVideo>),
    step?: number,
    send?: (body: DigitalVideo) => Promise<ReplyEnvelope | undefined>,
  ) => Promise<ReplyEnvelope | undefined>
  /** Brings the record up to date for who goes on with all of it. Answers whether it takes changes still. */
  isOpen: () => Promise<boolean>
}

/**
 * The digital video that a page was opened for by its `id`. The page holds no other state of it: each showing loads the
 * record anew. Where it was paid for on another phone meanwhile, the list shows what becomes of it.
 */
export function useVideoDraft(written?: () => Partial<DigitalVideo>, kind = DIGITAL_VIDEO): VideoDraft {
  const draft = useRecord(kind, written)
  const page = usePage()
  const { replace } = useNavigation()
  function end(): false {
    // Said first: the way out of a frame takes it along.
    if (isOnTop(page)) showToast(systemText('alreadyPaid'))
    replace('pages/video/index')
    return false
  }
  const mayChange = (video: DigitalVideo) => (isPaidFor(video) ? end() : !isGenerating(video))
  watch(
    () => draft.data && isPaidFor(draft.data),
    (isPaid, wasPaid) => isPaid && wasPaid === false && end(),
  )

  const steps: Pick<VideoDraft, 'saveStep' | 'isOpen'> = {
    async saveStep(fields, step = 0, send = saveVideoEdit) {
      // Not every page waits for the record.
      if (!draft.data && !(await loading.during(draft.takeNews()))) return
      const told = typeof fields === 'function' ? fields : () => fields
      const shown = told(draft.data!)
      const names = Object.keys(shown) as (keyof DigitalVideo)[]
      const changes = draft.changes(shown)!
      const isChanged = names.some((name) => name in changes)
      return draft.save((video) => {
        if (mayChange(video))
          return {
            id: video.id,
            ...(isChanged ? told(video) : fieldsOf(video, ...names)),
            ...raisedStep(video, step),
          }
      }, send)
    },
    isOpen: async () => (await draft.takeNews()) && mayChange(draft.data!),
  }
  return Object.assign(draft, steps)
}

/** The same record for the pages of videos made by AI, which store it by themselves. */
export function useAigcDraft(complete?: (task: AigcTask) => void) {
  return useSharedRecord(AIGC_VIDEO, complete)
}

/** The record of pictures made by AI, whose pages store it by themselves too. */
export function useImageDraft(complete?: (task: AiImageTask) => void) {
  return useSharedRecord(PICTURES, complete)
}

/**
 * Sends such a record whole, as the server has it now but for what was changed here, and what `settle` makes of it when its turn
 * has come.
 */
export function sendRecord<T extends { id: number } & Work>(
  draft: Draft<T>,
  send: (record: T) => Promise<ReplyEnvelope | undefined>,
  options?: CallOptions,
  settle: (newest: T) => Partial<T> = () => ({}),
): Promise<ReplyEnvelope | undefined> {
  return draft.saveWhole(unlessGenerating(settle), send, options)
}

/** Stores a video made by AI; answers whether the server has it. */
export async function isStored<T extends DigitalVideo>(
  draft: Draft<T>,
  options?: CallOptions,
  settle?: (newest: T) => Partial<T>,
): Promise<boolean> {
  return (await sendRecord(draft, (record) => saveAigcRecord(record, options), options, settle))?.code === 0
}

/**
 * For a page that saves the whole record. What the member has changed is stored when the page is left, and when the app is:
 * phones end it while a picture is taken. What the server does not take then stays on the phone.
 */
export function useStoring<T extends object>(
  draft: KeptDraft<T>,
  store: (options: CallOptions) => Promise<boolean>,
): void {
  async function storeChanges() {
    if (!draft.isChanged()) return
    await store({ showLoading: false })
    // The phone has kept what was not stored yet.
    draft.keep()
  }
  onHide(() => void storeChanges())
  onUnload(() => void storeChanges())
}

/** Runs `act` each time that this becomes so, or the page is shown when it is: a covered one says nothing and leads nowhere. */
export function whenShown(isSo: () => boolean, act: () => unknown): void {
  const page = usePage()
  watch(
    () => page.shown && isSo(),
    (isNow) => isNow && act(),
  )
}

/**
 * While AI is at work on what a page describes, also for another phone, the page leads to where the member sees how far that
 * is. What was written here stays on the phone.
 */
export function useWayToWork<T extends Work>(draft: KeptDraft<T>, follow: (record: T) => void): void {
  const isUnderWay = () => !!draft.data && isGenerating(draft.data)
  whenShown(isUnderWay, () => follow(draft.data!))
  onUnload(() => isUnderWay() && draft.keep())
}

/** The same for the pages on which a member describes the dubbing of a video. */
export function useWayToDubbing(draft: KeptDraft<DigitalVideo>): void {
  const follow = useFollow()
  useWayToWork(draft, (video) => follow(dubbingWayOf(video)))
}

/**
 * Pages above a page change its record too: it takes no taps until their news have come, or what it does with the old one
 * would take them back.
 */
function useNewsFirst(draft: Loadable): void {
  const page = usePage()
  let wasCovered = false
  // A page in a frame is the only one there; those of the app cover it.
  onHide(() => (wasCovered = runtime() === 'embedded' || !isOnTop(page)))
  onShow(() => wasCovered && void loading.during(allAnswered().then(() => draft.news)))
}

/** The draft of the record that the page's query names; the page asks what becomes of its changes, or has none. */
export function useRecord<T extends object>(kind: RecordKind<T>, written?: () => Partial<T>): WorkDraft<T> {
  const { path } = usePage().config
  return useOpened(kind, (id) =>
    useDraft([path, id], (options) => kind.load(id, options), { written, queue: queueOf(kind.name, id) }),
  )
}

/**
 * The same for pages that store the record by themselves, which share it. `complete` puts in what a new one lacks: who only
 * looks at that has changed nothing, and takes nothing back that others have written since.
 */
export function useSharedRecord<T extends object>(
  kind: RecordKind<T>,
  complete?: (record: T) => void,
): WorkDraft<T> {
  async function load(id: string, options: CallOptions) {
    const reply = await kind.load(id, options)
    if (reply?.data) complete?.(reply.data)
    return reply
  }
  return useOpened(kind, (id) => useSharedDraft([kind.name, id], (options) => load(id, options)))
}

function useOpened<T extends object>(kind: RecordKind<T>, open: (id: string) => KeptDraft<T>): WorkDraft<T> {
  const { query } = usePage()
  const id = query.id ?? query.shortVideoId ?? query.cutId ?? ''
  const draft = open(id)
  if (id) onShow(draft.load)
  useNewsFirst(draft)
  const failure: Failure | undefined = id ? undefined : 'nothing'
  return Object.assign(draft, { failure, begin: useWork(kind, id) })
}

/**
 * For a page on which a member describes what AI is to make, and has it begin. What has been made since the member came here,
 * from another phone, leads to its result, also where a browser has loaded the page anew: only who comes from a result wants
 * another.
 */
export function useBeginning<T extends Work>(draft: WorkDraft<T>) {
  const page = usePage()
  watch(
    () => draft.data !== undefined,
    (hasCome) => {
      if (hasCome) page.query = { made: GENERATING.workOf(draft.data!), ...page.query }
    },
    { immediate: true },
  )
  return (send: Beginning<T>['send']) => draft.begin({ act: GENERATING, send, found: page.query.made })
}
