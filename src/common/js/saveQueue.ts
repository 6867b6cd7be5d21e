import { followChange, hostAnswered } from '@/config/service/changes'
import type { CallOptions } from '@/config/service/reply'
import { getToken, onSignOut } from '@/config/session'
import { loading } from '@/platform/notice'
import { createQueue } from './queue'

/** Runs the saves of one record one after the other. A save that waits for another of the same record waits for itself. */
export type SaveQueue = ReturnType<typeof createQueue>

const queues = new Map<string, SaveQueue>()
onSignOut(() => queues.clear())

/** The queue of the record that this names, whichever page asks for it. */
export function queueOf(...record: unknown[]): SaveQueue {
  const name = JSON.stringify(record.map(String))
  const queue = queues.get(name) ?? createQueue()
  queues.set(name, queue)
  return queue
}

interface Turn extends CallOptions {
  /** Asked when the turn has come: without a yes nothing is sent. */
  isReady?: () => boolean
  /** Brings the record up to date then, and answers whether the server has told its news. */
  takeNews?: () => Promise<boolean>
}

/**
 * Sends what changes a record once earlier saves of it have ended, and lets pages that load meanwhile wait for it. The page
 * takes no taps until it goes out.
 */
export function queueSave<Reply>(
  queue: SaveQueue,
  send: () => Promise<Reply>,
  { isReady = () => true, takeNews, showLoading = true }: Turn = {},
): Promise<Reply | undefined> {
  const session = getToken()
  // What one member has written must not be saved for the next.
  const maySend = () => isReady() && getToken() === session
  const isUpToDate = () => !takeNews || takeNews()
  let leave = () => {}
  const waiting = new Promise<void>((resolve) => (leave = resolve))
  const answer = queue(async () => {
    await hostAnswered()
    const isGood = maySend() && (await isUpToDate()) && maySend()
    leave()
    return isGood ? send() : undefined
  })
  if (showLoading) void loading.during(waiting)
  return followChange(answer)
}
