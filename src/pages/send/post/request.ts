import { fieldsOf } from '@/common/js/util'
import {
  needsTime,
  PRODUCT_FIELDS,
  sentPrivacy,
  type PublishSettings,
} from '@/components/publishing/settings'
import type { Query } from '@/platform/pages'
import {
  PublishType,
  type AccountPublishSetting,
  type PublishAccount,
  type PublishRequest,
} from '@/types/publication'

/** A video sells where the page was opened with a product. */
export const publishTypeOf = ({ pId }: Query) => (pId ? PublishType.selling : PublishType.traffic)

/** What is sent to publish the video of this query. */
export function requestOf(query: Query, settings: PublishSettings, autoSettings: boolean): PublishRequest {
  const { vId = '', platforms = '', pId } = query
  const { taskType, publishTarget, publishTime, configType, coverPicConfig, coverPic } = settings
  return {
    id: vId,
    videoId: vId,
    platformsAccount: platforms,
    publishType: publishTypeOf(query),
    productId: pId || undefined,
    taskType,
    publishTarget,
    publishTime: needsTime(settings) ? publishTime : undefined,
    configType,
    coverPicConfig,
    coverPic,
    shortVideoDesc: '',
    accountSettingList: settings.accounts.map(settingOf),
    autoSettings,
  }
}

/** What else the page knows of an account, such as translations, stays here. */
function settingOf(account: PublishAccount): AccountPublishSetting {
  const own = fieldsOf(
    account,
    'accountId',
    'platform',
    'shortVideoDesc',
    'shortVideoTitle',
    ...PRODUCT_FIELDS,
  )
  return { ...own, ...sentPrivacy(account) }
}
