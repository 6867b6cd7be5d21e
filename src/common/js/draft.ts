import { computed, effectScope, reactive, ref, watch, type EffectScope } from 'vue'
import { onSignOut } from '@/config/session'
import { onUnload } from '@/platform/pages'
import { currentMember } from './attempts'
import { editedRecord, type Changes, type EditedRecord } from './editedRecord'
import { loadable, type Ask, type Loadable } from './loadable'
import { queueOf, type SaveQueue } from './saveQueue'
import { useUnsavedChanges } from './unsaved'

export type Draft<T extends object> = EditedRecord<T> & Loadable

export type KeptDraft<T extends object> = Draft<T> & {
  /** Keeps what is unsaved on the phone, for the next time that the page is opened. */
  keep: () => void
}

interface DraftOptions<T> {
  /** Fields that the page holds beside the record. */
  written?: () => Partial<T>
  /** Of the record's saves, where pages name it differently; by itself, those of one `of` share one. */
  queue?: SaveQueue
}

/**
 * A record of the server that the member works on in a page, which loads it each time it is shown. `of` says which one it is:
 * what is not saved when the app ends is there again when the page is next opened. The page keeps its changes to itself until
 * it saves them: who leaves it may give them up.
 */
export function useDraft<T extends object>(
  of: unknown[],
  ask: Ask<T>,
  { written, queue = queueOf(...of) }: DraftOptions<T> = {},
): KeptDraft<T> {
  const { earlier, keep } = useUnsavedChanges(of, (): Changes | undefined => draft.changes(written?.()))
  const draft = loadedRecord(ask, { earlier, queue })
  return Object.assign(draft, { keep })
}

interface Held<T extends object> {
  draft: Draft<T>
  /** So many pages have it open. */
  pages: number
  /** It outlives the page that opened it first. */
  scope: EffectScope
}

const held = new Map<string, Held<object>>()
onSignOut(() => held.clear())

/**
 * The same for a record whose pages store it by themselves: all that are open work on one, so that the next step shows and
 * sends what is not saved yet, and an older copy forgets none of it.
 */
export function useSharedDraft<T extends object>(
  of: unknown[],
  ask: Ask<T>,
  { queue = queueOf(...of) }: Pick<DraftOptions<T>, 'queue'> = {},
): KeptDraft<T> {
  const name = JSON.stringify([currentMember(), ...of])
  const { earlier, keep } = useUnsavedChanges(of, () => mine.draft.changes(), { lasts: true })
  const mine = (held.get(name) as unknown as Held<T> | undefined) ?? opened()
  held.set(name, mine as unknown as Held<object>)
  mine.pages += 1

  function opened(): Held<T> {
    const scope = effectScope(true)
    return { draft: scope.run(() => loadedRecord(ask, { earlier, queue }))!, pages: 0, scope }
  }

  onUnload(async () => {
    mine.pages -= 1
    // Who opens it again during a slow save, which the page may begin only now, finds what is being saved.
    await Promise.resolve()
    await queue(() => Promise.resolve())
    if (mine.pages || held.get(name) !== (mine as unknown)) return
    held.delete(name)
    mine.scope.stop()
  })
  return Object.assign(ownView(mine.draft), { keep })
}

/** A page waits for its own first load, also where another has the record already: what it shows may have changed since. */
function ownView<T extends object>(draft: Draft<T>): Draft<T> {
  const hasCome = ref(false)
  const look = () => (hasCome.value ||= draft.data !== undefined && !draft.failure)
  // Where the first load fails, one that follows a slow save may bring it.
  watch(
    () => draft.news,
    (news) => void news?.then(look),
  )
  return reactive({
    ...draft,
    data: computed(() => (hasCome.value ? draft.data : undefined)),
    failure: computed({ get: () => draft.failure, set: (failure) => (draft.failure = failure) }),
    news: computed(() => draft.news),
    async load() {
      let news: Promise<void> | undefined = draft.load()
      // The load of another page may have overtaken this one.
      for (let last; last !== news; news = draft.news) await (last = news)
      look()
    },
  }) as unknown as Draft<T>
}

/**
 * A record with its ways to load. A page takes it through `useDraft`; a popup, whose changes are given up when it closes, takes it
 * as it is.
 */
export function loadedRecord<T extends object>(
  ask: Ask<T>,
  { earlier, queue }: { earlier?: Changes; queue?: SaveQueue } = {},
): Draft<T> {
  const takeNews = (): Promise<boolean> => draft.takeNews()
  const record = editedRecord<T>({ earlier, queue, takeNews })
  const draft: Draft<T> = loadable(record, ask, () => record.data !== undefined)
  return draft
}
