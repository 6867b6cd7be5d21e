import { readonly, ref } from 'vue'
import { bridge } from '@/platform/webView/bridge'
import { onSignOut } from '../session'

/** Answers that are awaited to requests that may change what the server has. */
const underWay = new Set<Promise<unknown>>()
const isAny = ref(false)
const tellAny = () => (isAny.value = underWay.size > 0)

/** The next member's pages wait for nothing of an earlier one's. */
export function forgetChanges(): void {
  underWay.clear()
  tellAny()
}
onSignOut(forgetChanges)

/** Whether any is awaited. */
export const isSaving = readonly(isAny)

/** Those of this page alone, where it stands in a frame. */
export const ownAnswered = () => Promise.all(underWay)

/** Those of the app around a frame too. */
const awaited = (): Promise<unknown>[] => [...underWay, ...(bridge.hostSaves ? [bridge.hostSaves] : [])]

/** For what must not go by an older state, however long a save takes. */
export const allAnswered = () => Promise.all(awaited())

/** In a frame: until the app around it has been answered, whose older changes may still be on their way. */
export const hostAnswered = async () => bridge.hostSaves

/** A slow save must not keep the next page empty. */
const PATIENCE = 2000

/** Remembers a change until it has been answered. */
export function followChange<T>(answer: Promise<T>): Promise<T> {
  underWay.add(answer)
  tellAny()
  void answer.finally(() => {
    underWay.delete(answer)
    tellAny()
  })
  return answer
}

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
