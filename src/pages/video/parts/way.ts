import type { Route } from '@/app/pages'
import { stack, useNavigation, type QueryInput } from '@/platform/pages'

/** The page that a creation leads to, on top of the list or in its place. */
export type Way = { open: Route; query: QueryInput } | { replace: Route; query: QueryInput }

/** Opens the list of creations at the matrix tasks. */
export const MATRIX_TASKS = { type: 2 }

/**
 * How many pages a recording ends that was made for the overview: its own, and the `list` beneath that has offered it and has
 * nothing left to ask.
 */
export const pagesOfRecording = (list: Route): number => (stack().at(-2)?.route === list ? 2 : 1)

/** Follows a way, if there is one. */
export function useFollow() {
  const { open, replace } = useNavigation()
  return (way: Way | undefined): void => {
    if (!way) return
    if ('open' in way) open(way.open, way.query)
    else replace(way.replace, way.query)
  }
}

/** The same from a later step of a task. A step that the member came by lies beneath, with what was chosen there. */
export function useFollowBack() {
  const follow = useFollow()
  const { back } = useNavigation()
  return (way: Way | undefined): void => {
    const isIt = ({ route, query }: ReturnType<typeof stack>[number]) =>
      way && 'replace' in way && route === way.replace && query.cutId === String(way.query.cutId)
    const above = stack().reverse().findIndex(isIt)
    if (above > 0) back(above)
    else follow(way)
  }
}
