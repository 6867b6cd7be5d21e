import { hasUnsaved } from '@/common/js/unsaved'
import type { Segment } from '@/config/api/path'

/** By this the phone keeps what the server has not taken of the shots of a mix-cut task. */
export const shotsOf = (cutId: Segment) => ['shots', String(cutId)]

/** They have to reach the server before the task is ordered or paid. */
export const keepsShots = (cutId: Segment) => hasUnsaved(shotsOf(cutId))
