import { sentPrivacy, type CoverSettings } from '@/components/publishing/settings'
import type { LearningPublishRequest } from '@/types/learningMatrix'
import { ConfigStatus, PublishTimeConfig, type MatrixAccountSetting } from '@/types/matrix'
import type { PrivacyEntry } from '@/types/privacy'
import { CoverPicConfig, type PublishTarget } from '@/types/publication'
import { entryOf, timeModeOf } from '../../parts/matrixPublishing/entries'

export interface LearningSettings extends CoverSettings {
  /** What is set of the privacy on each account. */
  accounts: PrivacyEntry[]
  publishTarget: PublishTarget
  /** Chosen here, it takes the place of those that accounts have of their own. */
  publishTimeConfig?: PublishTimeConfig
}

/** When the videos of all accounts go out; nothing while accounts have times of their own. */
export function sharedTime(
  { publishTimeConfig }: LearningSettings,
  rows: MatrixAccountSetting[],
): PublishTimeConfig | undefined {
  return publishTimeConfig ?? (timeModeOf(rows) === 1 ? PublishTimeConfig.onceMade : undefined)
}

/** What is sent to publish the videos of the task `id`, whose accounts the server has as `rows`. */
export function requestOf(
  id: number,
  settings: LearningSettings,
  rows: MatrixAccountSetting[],
): LearningPublishRequest {
  const { publishTarget, coverPicConfig, coverPic } = settings
  const time = sharedTime(settings, rows)
  const accounts = rows.map((row) => ({ ...row, ...settings.accounts.find((one) => one.id === row.id) }))
  return {
    id,
    configStatus: ConfigStatus.done,
    coverPicConfig,
    publishTarget,
    configCoverPic: coverPicConfig === CoverPicConfig.own ? coverPic : undefined,
    matrixTaskAccountList: accounts.map((account) => ({
      ...account,
      ...entryOf(account),
      // What the account offers for its privacy came from the server.
      privacy: undefined,
      ...(time && { publishTimeConfig: null }),
    })),
    ...(time ? { configType: 1, publishTimeConfig: time } : { configType: 2 }),
  }
}

/** What the member has set and said in it. The rest is the server's, and may change with the publication itself. */
export const writtenIn = (request: LearningPublishRequest) => ({
  ...request,
  matrixTaskAccountList: request.matrixTaskAccountList.map((account) => [
    account.id,
    account.videoNameAiText,
    account.videoDescAiText,
    account.publishTimeConfig,
    sentPrivacy(account),
  ]),
})
