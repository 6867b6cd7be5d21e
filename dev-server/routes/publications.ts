import type { Hono } from 'hono'
import {
  PublishTarget,
  PublishType,
  TaskType,
  type AccountPublishSetting,
  type HotTopic,
  type PublishAccountGroup,
  type PublishRequest,
} from '../../src/types/publication'
import { AccountMaster, AccountStatus, type ShortVideoAccount } from '../../src/types/thirdAccount'
import { ok, Refusal } from '../reply'
import type { DevAccount } from '../seed/accounts'
import type { DevMember } from '../seed/members'
import { products } from '../seed/products'
import { publicationOn } from '../seed/releases'
import { signedIn, type World } from '../world'
import { listed } from './accounts'
import { findVideo } from './videos'

const TOPICS = [
  'homedecor',
  'cozyvibes',
  'tiktokmademebuyit',
  'giftideas',
  '氛围感',
  '好物分享',
  'smallbusiness',
]

/** Sends videos to the members' accounts. */
export function publicationRoutes(app: Hono, world: World): void {
  app.get('/member/video/account/publish/list', (c) => {
    const member = signedIn(c, world)
    findVideo(c, world, c.req.query('videoId'))
    const productId = c.req.query('productId')
    const accounts = member.accounts.filter(canPublish)
    const masters = accounts.filter(({ isMaster }) => isMaster === AccountMaster.master)
    const rows = masters.map((master) => ({
      ...listed(master, member, world),
      childList: accounts
        .filter(({ masterId }) => Number(masterId) === master.id)
        .map((follower) => listed(follower, member, world)),
    }))
    return ok(c, byPlatform(rows, productId))
  })

  /** Those that the member has chosen. */
  app.post('/member/video/account/publish/list/v1', async (c) => {
    const member = signedIn(c, world)
    const { shortVideoAccountIdList, videoId, productId } = await c.req.json<{
      shortVideoAccountIdList: string[]
      videoId: string
      productId: string
    }>()
    findVideo(c, world, videoId)
    const rows = member.accounts
      .filter((account) => canPublish(account) && shortVideoAccountIdList.includes(String(account.id)))
      .map((account) => listed(account, member, world))
    return ok(c, byPlatform(rows, productId))
  })

  app.post('/member/video/hotTopics', (c) => {
    signedIn(c, world)
    return ok(
      c,
      TOPICS.map((topic): HotTopic => ({ topic })),
    )
  })

  /** Those of a matrix task, as texts. */
  app.get('/mix/cut/hot/topic', (c) => {
    signedIn(c, world)
    const { keyword = '' } = c.req.query()
    const found = TOPICS.filter((topic) => topic.includes(keyword.toLowerCase()))
    return ok(c, keyword && !found.length ? [keyword, `${keyword}2027`] : found)
  })

  app.post('/member/video/publish', async (c) => {
    const member = signedIn(c, world)
    const request = await c.req.json<PublishRequest>()
    const { videoId, publishType, accountSettingList } = request
    const { name, product, language, record } = findVideo(c, world, videoId)
    if (!accountSettingList.length) throw new Refusal('请先选择账号', 'Please choose an account')
    const publications = accountSettingList.map((setting) => {
      const account = accountOf(member, setting)
      checkTexts(setting, request.autoSettings)
      return { ...publicationOn(account), desc: setting.shortVideoDesc }
    })
    checkTime(request)
    const written = publications.find(({ desc }) => desc)?.desc
    member.releases.unshift({
      id: world.newId(),
      videoId: Number(videoId),
      product,
      videoUrl: record.videoUrl,
      coverPic: record.coverPic,
      publishType,
      language,
      publications,
      sells: soldProduct(request),
      desc: written ? { zh: written, en: written } : name,
      submitted: Date.now(),
      likes: 0,
      comments: 0,
      plays: 0,
    })
    return ok(c)
  })
}

const canPublish = ({ accountStatus, isMaster }: DevAccount) =>
  accountStatus === AccountStatus.active && isMaster !== AccountMaster.unset

/** A platform on which the product does not sell can't be chosen. */
function byPlatform(accounts: ShortVideoAccount[], productId?: string): PublishAccountGroup[] {
  const product = products.find(({ id }) => id === Number(productId))
  return [...new Set(accounts.map(({ platform }) => platform))].map((platform) => ({
    platform,
    selectFlag: !product || product.platforms.includes(platform) ? 0 : 1,
    shortVideoAccountList: accounts.filter((account) => account.platform === platform),
  }))
}

function accountOf({ accounts }: DevMember, { accountId }: AccountPublishSetting): DevAccount {
  const account = accounts.find(({ id }) => id === Number(accountId))
  if (!account || !canPublish(account)) throw new Refusal('账号不可用', 'This account cannot publish')
  return account
}

function checkTexts(setting: AccountPublishSetting, isAuto: boolean): void {
  const { platform, shortVideoDesc, shortVideoTitle, channelId, visibleScope } = setting
  checkWords(platform, shortVideoDesc)
  const lacksText = platform === 'youtube' ? !shortVideoTitle : platform !== 'snapchat' && !shortVideoDesc
  const lacksPrivacy = !isAuto && !(platform === 'youtube' ? channelId : visibleScope)
  if (lacksText || lacksPrivacy) throw new Refusal('发布信息不完整', 'Something is missing')
}

export function checkWords(platform: string, desc: string): void {
  if (/广告法|forbidden/i.test(desc))
    throw new Refusal(
      `${platform}的描述文案含有违禁词`,
      `The description for ${platform} has forbidden words`,
    )
}

export function checkTime({
  taskType,
  publishTarget,
  publishTime,
}: Pick<PublishRequest, 'taskType' | 'publishTarget' | 'publishTime'>): void {
  const isLater = taskType === TaskType.scheduled || publishTarget === PublishTarget.messageBox
  if (isLater && !(new Date(publishTime ?? '') > new Date()))
    throw new Refusal('请选择定时发布时间', 'Please select a scheduled release time')
}

function soldProduct({ publishType, productId }: PublishRequest): string | undefined {
  if (publishType !== PublishType.selling) return
  const product = products.find(({ id }) => id === Number(productId))
  if (!product) throw new Refusal('商品已下架', 'The product is no longer offered')
  return product.name
}
