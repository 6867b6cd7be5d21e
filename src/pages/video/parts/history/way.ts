import type { Route } from '@/app/pages'
import { useNavigation, type QueryInput } from '@/platform/pages'

/** The page that a creation leads to, on top of the list or in its place. */
export type Way = { open: Route; query: QueryInput } | { replace: Route; query: QueryInput }

/** Opens the list of creations at the matrix tasks. */
export const MATRIX_TASKS = { type: 2 }

/** Follows a way, if there is one. */
export function useFollow() {
  const { open, replace } = useNavigation()
  return (way: Way | undefined): void => {
    if (!way) return
    if ('open' in way) open(way.open, way.query)
    else replace(way.replace, way.query)
  }
}
