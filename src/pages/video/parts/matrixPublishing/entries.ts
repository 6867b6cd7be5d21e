import { sentPrivacy } from '@/components/publishing/settings'
import type { MatrixAccountEntry, MatrixAccountSetting, MatrixPublishSettings } from '@/types/matrix'
import type { PublishAccount } from '@/types/publication'

type Row = MatrixAccountSetting & Partial<PublishAccount>

/** An account of a task of either kind, as its publishing is sent. What is said there, each kind adds itself. */
export function entryOf(row: Row): MatrixAccountEntry {
  const { id, shortVideoAccountId, platform, publishTimeConfig } = row
  return {
    id,
    shortVideoAccountId,
    platform,
    ...sentPrivacy(row),
    publishTimeConfig: publishTimeConfig ?? null,
  }
}

/** Whether all accounts share a time, or one has its own. */
export const timeModeOf = (rows: MatrixAccountSetting[]): MatrixPublishSettings['configType'] =>
  rows.some(({ publishTimeConfig }) => publishTimeConfig) ? 2 : 1
