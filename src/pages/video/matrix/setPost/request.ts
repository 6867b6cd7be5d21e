import { needsTime, type PublishSettings } from '@/components/publishing/settings'
import { ConfigStatus, PublishTimeConfig, type MatrixAccountSetting } from '@/types/matrix'
import type { MixCutPublishRequest } from '@/types/mixCut'
import { entryOf, timeModeOf } from '../../parts/matrixPublishing/entries'

/** What is sent to publish the videos of the task `id`, whose accounts the server has as `rows`. */
export function requestOf(
  id: number,
  settings: PublishSettings,
  rows: MatrixAccountSetting[],
): MixCutPublishRequest {
  const { taskType, publishTarget, publishTime, coverPicConfig = '', coverPic } = settings
  const accounts = settings.accounts.flatMap((account) => {
    const row = rows.find((one) => one.id === account.id)
    // What the account offers for its privacy came from the server.
    return row ? { ...row, ...account, privacy: undefined } : []
  })
  return {
    id,
    configStatus: ConfigStatus.done,
    coverPicConfig,
    coverPic,
    publishTarget,
    taskType,
    publishTime: needsTime(settings) ? publishTime : undefined,
    publishTimeConfig: PublishTimeConfig.onceMade,
    configType: timeModeOf(rows),
    mixCutAccountList: accounts.map((account) => ({
      ...entryOf(account),
      videoDesc: account.shortVideoDesc,
    })),
    productId: id,
    accountIds: accounts,
    platformsAccount: accounts.map(({ accountId }) => accountId),
    shortVideoDesc: '',
    videoId: '',
    selectProduct: {},
  }
}

/** What the member has set and said in it. The rest is the server's, and may change with the publication itself. */
export const writtenIn = (request: MixCutPublishRequest) => ({
  ...request,
  accountIds: request.accountIds.map(({ id, shortVideoTitle }) => ({ id, shortVideoTitle })),
})
