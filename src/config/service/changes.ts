import { readonly, ref } from 'vue'
import { bridge } from '@/platform/webView/bridge'
import { onSignOut } from '../session'

/** Answers that are awaited to requests that may change what the server has. */
const underWay = new Set<Promise<unknown>>()
/** What the member has chosen and what still has to be made ready before it is sent. */
const inPreparation = new Set<Promise<unknown>>()
const isAny = ref(false)
const tellAny = () => (isAny.value = underWay.size + inPreparation.size > 0)

/** The next member's pages wait for nothing of an earlier one's. */
export function forgetChanges(): void {
  underWay.clear()
  inPreparation.clear()
  tellAny()
}
onSignOut(forgetChanges)

/** Whether anything of the member's is still on its way to the server. */
export const isSaving = readonly(isAny)

/** Until all of that has arrived: what this page alone sends, where it stands in a frame. */
export const ownAnswered = () => Promise.all([...underWay, ...inPreparation])

/** Those of the app around a frame too. */
const awaited = (): Promise<unknown>[] => [...underWay, ...(bridge.hostSaves ? [bridge.hostSaves] : [])]

/** For what must not go by an older state, however long a save takes. */
export const allAnswered = () => Promise.all(awaited())

/** In a frame: until the app around it has been answered, whose older changes may still be on their way. */
export const hostAnswered = async () => bridge.hostSaves

/** A slow save must not keep the next page empty. */
const PATIENCE = 2000

function follow<T>(among: Set<Promise<unknown>>, task: Promise<T>): Promise<T> {
  among.add(task)
  tellAny()
  void task.finally(() => {
    among.delete(task)
    tellAny()
  })
  return task
}

/** Remembers a change until it has been answered. */
export const followChange = <T>(answer: Promise<T>) => follow(underWay, answer)

/** The same for a task that only ends in a change. Loads do not wait for it, since it may need them itself. */
export const followPreparation = <T>(task: Promise<T>) => follow(inPreparation, task)

/**
 * Asks the server once the changes under way have been answered, so that a page is not told what was so before them. Where
 * that takes too long it asks at once, and `again` runs when they have.
 */
export function afterChanges<T>(ask: () => Promise<T>, again: () => unknown): Promise<T> {
  const answers = awaited()
  if (!answers.length) return ask()
  const answered = Promise.all(answers).then(() => true)
  const isPatient = new Promise<false>((resolve) => setTimeout(resolve, PATIENCE, false))
  return Promise.race([answered, isPatient]).then((isAnswered) => {
    if (!isAnswered) void answered.then(again)
    return ask()
  })
}
