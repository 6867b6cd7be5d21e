import type { Hono } from 'hono'
import { MixType } from '../../src/types/matrix'
import type { PublishGoodsInfo } from '../../src/types/videoPublish'
import { cover, pictureOf } from '../clips'
import { accountGroupsOf, findTask } from '../matrixTasks'
import { ok, Refusal } from '../reply'
import type { DevAccount } from '../seed/accounts'
import { languages } from '../seed/languages'
import type { DevMatrixTask } from '../seed/matrixTasks'
import type { DevMember } from '../seed/members'
import { products, type DevProduct } from '../seed/products'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'
import { listed } from './accounts'
import { findRelease } from './releases'

/** What a member needs to publish a selling video by hand. */
export function publishInformationRoutes(app: Hono, world: World): void {
  app.post('/member/product/getPublishProductByVideoPublishId', async (c) => {
    const member = signedIn(c, world)
    const { shortVideoPublishId, platform } = await c.req.json<Record<string, unknown>>()
    const { publications, product } = findRelease(c, world, shortVideoPublishId)
    const { accountId } = publications.find((one) => one.platform === platform) ?? publications[0]!
    const account = member.accounts.find(({ id }) => id === accountId)
    if (!account) throw new Refusal('账号不存在', 'There is no such account')
    return ok(c, informationOf(account, product, member, world))
  })

  app.post('/member/product/getMixPublishProductList', async (c) => {
    const member = signedIn(c, world)
    const { mixCutId, mixType } = await c.req.json<{ mixCutId: number; mixType: MixType }>()
    const tasks = mixType === MixType.learning ? member.learningTasks : member.mixCutTasks
    const task = findTask<DevMatrixTask>(tasks, mixCutId)
    const accounts = accountGroupsOf(task, member).flatMap((group) => group.accounts)
    return ok(
      c,
      accounts.map(({ account }) => informationOf(account, task.product ?? 'candle', member, world)),
    )
  })

  app.get('/matrix/task/get/publish/show/config', (c) => ok(c, Boolean(signedIn(c, world).skipsInformation)))
  app.post('/matrix/task/set/publish/not/show/:choice{true|false}', (c) => {
    signedIn(c, world).skipsInformation = c.req.param('choice') === 'true'
    return ok(c)
  })
}

function informationOf(account: DevAccount, name: string, member: DevMember, world: World): PublishGoodsInfo {
  const product = products.find((one) => one.name === name)
  const { platform, nickName, siteName, lastLanguageName, saleGoodsAuth, saleOwnAuth } = listed(
    account,
    member,
    world,
  )
  return {
    platform,
    nickName,
    siteName,
    lastLanguageName,
    saleGoodsAuth,
    saleOwnAuth,
    ...account.signIn,
    ...(product && { ...mounted(product, account, member), topImageUrl: pictureOf(product, world) }),
    shortVideoCoverPic: cover(name, world),
    videoPlayTime: '00:05',
    languageName: inLanguageOf(member, languages.en.name),
  }
}

export const mounted = (product: DevProduct, account: DevAccount, member: DevMember) => ({
  productName: inLanguageOf(member, product.title),
  shopName: account.shopName ?? 'Quvimora Select',
  url: account.saleOwnAuth === 1 ? `https://shop.example/${account.id}/${product.code}` : '',
})
