import type { Hono } from 'hono'
import {
  MatrixTaskStatus,
  PublishTimeConfig,
  type MatrixAccountGroup,
  type MatrixAccountSetting,
} from '../../src/types/matrix'
import type { MixCutPublishRequest } from '../../src/types/mixCut'
import { accountGroupsOf, findTask } from '../matrixTasks'
import { publishVideos } from '../matrixVideos'
import { ok, Refusal } from '../reply'
import type { DevAccount } from '../seed/accounts'
import { languageOf } from '../seed/languages'
import { isPaid, type DevTaskAccount } from '../seed/matrixTasks'
import type { DevMember } from '../seed/members'
import { DAY, inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'
import { listed } from './accounts'
import { checkTime, checkWords } from './publications'

/** What a task says of its videos on each account, and how they are published. */
export function mixCutPublishingRoutes(app: Hono, world: World): void {
  app.get('/mix/cut/account/setting/list/:id', (c) => {
    const member = signedIn(c, world)
    const task = findTask(member.mixCutTasks, c.req.param('id'))
    const groups = accountGroupsOf(task, member).map(({ platform, accounts }): MatrixAccountGroup => ({
      platform,
      mixCutAccountList: accounts.map(({ entry, account }) => settingRow(entry, account, member, world)),
    }))
    return ok(c, groups)
  })

  /** Also for videos that are made already: what is said of them can change until they are published. */
  app.post('/mix/cut/update/account/:id', async (c) => {
    const { accounts } = findTask(signedIn(c, world).mixCutTasks, c.req.param('id'))
    const { mixCutAccountList } = await c.req.json<{ mixCutAccountList: MatrixAccountSetting[] }>()
    for (const row of mixCutAccountList) {
      const account = accounts.find(({ id }) => id === Number(row.id))
      if (!account) throw new Refusal('账号不存在', 'There is no such account')
      const { videoDesc, prompt, hotTopic, publishTimeConfig } = { ...account, ...row }
      Object.assign(account, { videoDesc, prompt, hotTopic, publishTimeConfig })
    }
    return ok(c)
  })

  app.post('/mix/cut/update/publish/new', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<MixCutPublishRequest>()
    const { id, configStatus, coverPicConfig, coverPic, configType, publishTarget, mixCutAccountList } =
      request
    const task = findTask(member.mixCutTasks, id)
    if (!isPaid(task)) throw new Refusal('视频尚未支付', 'These videos are not paid yet')
    if (task.videos.every(({ fails, publication }) => fails || publication))
      throw new Refusal('视频已提交发布', 'These videos have been sent already')
    checkTime(request)
    const wishes = mixCutAccountList.flatMap(
      ({ shortVideoAccountId, platform, videoDesc: desc = '', ...entry }) => {
        checkWords(platform, desc)
        const video = task.videos.find(({ accountId }) => accountId === Number(shortVideoAccountId))
        const time = entry.publishTimeConfig ?? PublishTimeConfig.onceMade
        const isLeft = !video || video.fails || video.publication || time === PublishTimeConfig.byHand
        return isLeft ? [] : [{ video, at: startOf(time, request), desc }]
      },
    )
    publishVideos(task, wishes, member, world)
    for (const { id: entryId, videoDesc } of mixCutAccountList) {
      const account = task.accounts.find((one) => one.id === Number(entryId))
      if (account) account.videoDesc = videoDesc
    }
    Object.assign(task.record, { configStatus, coverPicConfig, coverPic, configType, publishTarget })
    if (task.record.status === MatrixTaskStatus.generated) task.record.status = MatrixTaskStatus.publishing
    return ok(c)
  })
}

/** The golden hour is that of the server. */
function startOf(time: PublishTimeConfig, { publishTime }: MixCutPublishRequest): number {
  if (publishTime) return new Date(publishTime).getTime()
  if (time !== PublishTimeConfig.goldenHour) return Date.now()
  const evening = new Date().setHours(20, 0, 0, 0)
  return evening < Date.now() ? evening + DAY : evening
}

function settingRow(
  entry: DevTaskAccount,
  account: DevAccount,
  member: DevMember,
  world: World,
): MatrixAccountSetting {
  const { platform, nickName, avatar, isMaster, siteName, lastLanguage, lastLanguageName } = listed(
    account,
    member,
    world,
  )
  const language = languageOf(entry.languageId)
  return {
    ...{ platform, nickName, avatar, isMaster, siteName, lastLanguage, lastLanguageName },
    ...entry,
    languageName: language && inLanguageOf(member, language.name),
  }
}
