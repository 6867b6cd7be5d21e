import { getUserId } from '@/config/session'
import { UNANSWERED_PUBLICATIONS } from '@/config/storage'
import { getStorageValue, setStorageValue } from '@/platform/storage'
import type { PublishAccount } from '@/types/publication'

/**
 * A video on its way to an account of the member, as one text. Those of every attempt that the server has not answered
 * are remembered, also beyond a sign-out: the video may be there already, whatever else is published with it next time.
 */
export const targetsOf = (videoId: string | undefined, accounts: PublishAccount[]): string[] =>
  accounts.map(({ accountId }) => [getUserId(), videoId, accountId].join())

const remembered = () => (getStorageValue(UNANSWERED_PUBLICATIONS) || []) as string[]

export const isUnanswered = (target: string) => remembered().includes(target)

export function rememberTargets(targets: string[]): void {
  setStorageValue(UNANSWERED_PUBLICATIONS, [...new Set([...remembered(), ...targets])])
}

export function forgetTargets(targets: string[]): void {
  const others = remembered().filter((target) => !targets.includes(target))
  setStorageValue(UNANSWERED_PUBLICATIONS, others)
}
