import { API } from '@/config/api'
import { encoded } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import type { AccountPrivacyOptions, PrivacyEntry } from '@/types/privacy'

/** Each has a form of its own; all other platforms share one. */
export function formOf({ platform }: PrivacyEntry): 'tiktok' | 'youtube' | 'other' {
  const name = platform.toLowerCase()
  return name === 'tiktok' || name === 'youtube' ? name : 'other'
}

/** Only for the member's own eyes, which no partner pays for. */
const SELF_ONLY = 'SELF_ONLY'
export const isForSelf = ({ visibleScope }: PrivacyEntry) => visibleScope === SELF_ONLY

/** Who may see the video, or the channel that it goes to. */
export const scopesOf = ({ privacy, brandContentToggle }: PrivacyEntry) =>
  (privacy?.privateLevel ?? []).map(({ name, value }) => ({
    value,
    text: name,
    disabled: value === SELF_ONLY && brandContentToggle === 1,
  }))

export const namesBrand = ({ brandOrganicToggle, brandContentToggle }: PrivacyEntry) =>
  brandOrganicToggle === 1 || brandContentToggle === 1

/** Everything that the platform wants to know of this account is said. */
export function isReady(entry: PrivacyEntry): boolean {
  const form = formOf(entry)
  if (form === 'youtube') return Boolean(entry.channelId)
  return Boolean(entry.visibleScope) && (form !== 'tiktok' || entry.disclose !== 1 || namesBrand(entry))
}

export function setDisclosure(entry: PrivacyEntry, disclose: number): void {
  entry.disclose = disclose
  if (!disclose) Object.assign(entry, { brandOrganicToggle: 0, brandContentToggle: 0 })
}

export function askOptions({ accountId }: PrivacyEntry, options: CallOptions) {
  const path = API.send.privacy.tiktok + encoded(accountId)
  return SERVICE.GETREQUEST<AccountPrivacyOptions>(path, {}, options)
}

/**
 * Takes over what an account offers. The server's defaults count once: after that they would undo what the member has
 * chosen. They disclose nothing, nor do they take back what was disclosed.
 */
export function takeOptions(entry: PrivacyEntry, options: AccountPrivacyOptions): void {
  const { privateLevel = [], ...defaults } = options
  if (!entry.privacy) {
    const brands = {
      brandOrganicToggle: entry.brandOrganicToggle ?? 0,
      brandContentToggle: entry.brandContentToggle ?? 0,
    }
    Object.assign(entry, defaults, brands)
    entry.disclose = namesBrand(entry) ? 1 : 0
  }
  entry.privacy = options
  const form = formOf(entry)
  const field = form === 'youtube' ? 'channelId' : 'visibleScope'
  if (privateLevel.some(({ value }) => value === entry[field])) return
  entry[field] = form === 'other' ? privateLevel[0]?.value : undefined
}
