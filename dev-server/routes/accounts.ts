import type { Context, Hono } from 'hono'
import { html } from 'hono/html'
import type { AccountPrivacyOptions } from '../../src/types/privacy'
import {
  AccountMaster,
  AccountStatus,
  type AccountGroups,
  type AccountSite,
  type ShortVideoAccount,
  type YoutubeChannel,
} from '../../src/types/thirdAccount'
import { htmlPage } from '../html'
import { ok, Refusal } from '../reply'
import { CATEGORIES, privacyOf, RENEWAL, SITES, type DevAccount } from '../seed/accounts'
import { languages } from '../seed/languages'
import type { DevMember } from '../seed/members'
import { inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'

/** That can still be applied for under one master. */
const MOST_FOLLOWERS = 3

/** A member's wish to connect an account, which the platform's own page decides. */
interface Authorization {
  token: string
  platform: string
  accountId?: number
}

/** The members' accounts on social platforms. */
export function accountRoutes(app: Hono, world: World): void {
  const authorizations: Authorization[] = []

  app.get('/member/video/account/group', (c) => {
    const member = signedIn(c, world)
    const groups: AccountGroups = {}
    for (const account of member.accounts) {
      if (account.isMaster === AccountMaster.follower) continue
      const childList = member.accounts
        .filter(({ masterId }) => Number(masterId) === account.id)
        .map((follower) => listed(follower, member, world))
      ;(groups[account.platform] ??= []).push({ ...listed(account, member, world), childList })
    }
    return ok(c, groups)
  })

  app.get('/member/video/account/tiktok/auth/url', (c) => {
    signedIn(c, world)
    const token = crypto.randomUUID()
    authorizations.push({ token, platform: c.req.query('platform')?.toLowerCase() ?? 'tiktok' })
    return ok(c, { first: `${world.base}/dev/authorize?token=${token}`, second: token })
  })

  app.get('/member/video/account/tiktok/auth/query/:token', (c) => {
    const { accounts } = signedIn(c, world)
    const authorization = authorizations.find(({ token }) => token === c.req.param('token'))
    if (!authorization?.accountId) throw new Refusal('尚未完成授权', 'The authorization is not finished yet')
    const { accountId: id, platform } = authorization
    if (!accounts.some((account) => account.id === id))
      accounts.push({
        id,
        platform,
        nickName: `new.${platform}.${id}`,
        isMaster: AccountMaster.unset,
        accountType: 1,
        accountStatus: AccountStatus.active,
        videoAuth: 1,
        videoFlag: 1,
        saleAuth: 1,
        saleGoodsAuth: 2,
        saleOwnAuth: 2,
        authTime: timeText(new Date()),
      })
    return ok(c, id)
  })

  // Stands in for the platform, which asks its user in the system's browser.
  app.get('/dev/authorize', (c) => {
    const { platform } = findAuthorization(c.req.query('token'))
    return c.html(
      htmlPage(
        `授权 Authorize · ${platform}`,
        html`<p class="note">允许 Quvimora 发布视频？ Allow Quvimora to publish videos?</p>
          <form method="post">
            <button name="result" value="allow">允许 Allow</button>
            <button name="result" value="refuse" class="plain">拒绝 Refuse</button>
          </form>`,
      ),
    )
  })
  app.post('/dev/authorize', async (c) => {
    const authorization = findAuthorization(c.req.query('token'))
    const { result } = await c.req.parseBody()
    authorization.accountId = result === 'allow' ? world.newId() : undefined
    return c.html(htmlPage('已处理 Done', html`<p>请返回应用。Please go back to the app.</p>`))
  })

  function findAuthorization(token?: string): Authorization {
    const found = authorizations.find((one) => one.token === token)
    if (!found) throw new Refusal('授权链接已失效', 'This link is no longer valid')
    return found
  }

  app.get('/member/video/account/retry/auth/:id', (c) => {
    findAccount(c, world).accountStatus = AccountStatus.active
    return ok(c)
  })

  app.get('/member/video/account/cancel/auth/:id', (c) => {
    const { accounts } = signedIn(c, world)
    accounts.splice(accounts.indexOf(findAccount(c, world)), 1)
    return ok(c)
  })

  app.get('/member/video/account/use/confirm/:id', (c) => {
    findAccount(c, world)
    return ok(c)
  })

  const changeRole = (c: Context, { id, isMaster, masterId, siteCode, lastLanguage }: ShortVideoAccount) => {
    const account = findAccount(c, world, id)
    const master = signedIn(c, world).accounts.find((one) => one.id === Number(masterId))
    if (isMaster === AccountMaster.follower && !master)
      throw new Refusal('请选择主账号', 'Please choose a main account')
    Object.assign(account, {
      isMaster,
      masterId: master?.id,
      siteCode: master?.siteCode ?? siteCode ?? account.siteCode,
      lastLanguage: master?.lastLanguage ?? Number(lastLanguage),
    })
  }
  const changeProfile = (c: Context, { id, ...profile }: ShortVideoAccount) => {
    const { nickName, displayName, avatar, summary, ownerUrl } = profile
    const { categoryOneId, categoryTwoId, categoryThreeId } = profile
    Object.assign(findAccount(c, world, id), {
      ...{ nickName, displayName, avatar, summary, ownerUrl },
      ...{ categoryOneId, categoryTwoId, categoryThreeId },
      ...{ profileUpdateStatus: 1, lastUpdateProfileTime: timeText(new Date()) },
    })
  }
  app.post('/member/video/account/master', async (c) => {
    changeRole(c, await c.req.json())
    return ok(c)
  })
  app.post('/member/video/account/modify/profile', async (c) => {
    changeProfile(c, await c.req.json())
    return ok(c)
  })
  app.post('/member/video/account/modify/youtube/profile', async (c) => {
    const account = await c.req.json<ShortVideoAccount>()
    changeRole(c, account)
    changeProfile(c, account)
    return ok(c)
  })

  app.post('/member/video/account/update/sale', async (c) => {
    const { id, siteCode, ...credentials } = await c.req.json<{ id: number; siteCode: string }>()
    Object.assign(findAccount(c, world, id), { siteCode, signIn: credentials, validateStatus: 3 })
    return ok(c)
  })

  const sites = (c: Context) => {
    const member = signedIn(c, world)
    const rows = Object.entries(SITES).map(([siteCode, name]): AccountSite => ({
      siteCode,
      siteName: inLanguageOf(member, name),
    }))
    return ok(c, rows)
  }
  app.get('/member/video/account/siteList', sites)
  app.get('/member/video/account/master/siteList/:platform', sites)

  const masters = (c: Context) => {
    const member = signedIn(c, world)
    const wanted = c.req.param('platform')?.toLowerCase()
    const rows = member.accounts.filter(
      ({ platform, isMaster }) => platform === wanted && isMaster === AccountMaster.master,
    )
    return ok(
      c,
      rows.map((account) => ({ ...listed(account, member, world), applyCount: MOST_FOLLOWERS })),
    )
  }
  app.get('/member/video/account/master/list/apply/:platform', masters)
  app.get('/member/video/account/master/list/:platform', masters)

  app.get('/member/video/account/child/list', (c) => {
    const member = signedIn(c, world)
    const rows = member.accounts.filter(
      ({ siteCode, isMaster }) => siteCode === c.req.query('siteCode') && isMaster === AccountMaster.follower,
    )
    return ok(
      c,
      rows.map((account) => listed(account, member, world)),
    )
  })

  app.get('/member/video/account/private/level/:id', (c) => {
    const { levels, defaults } = privacyOf(findAccount(c, world))
    const member = signedIn(c, world)
    const reply: AccountPrivacyOptions = {
      ...defaults,
      privateLevel: levels.map(([value, name]) => ({ value, name: inLanguageOf(member, name) })),
    }
    return ok(c, reply)
  })

  app.get('/member/video/account/channel/:id', (c) => {
    const { id, nickName = '' } = findAccount(c, world)
    const channel = (name: string, subscriberCount: number): YoutubeChannel => ({
      channelId: `${id}-${name}`,
      channelTitle: `${nickName} ${name}`.trim(),
      channelAvatar: `${world.base}/media/avatars/ada.webp`,
      customUrl: `channel${id}${name.toLowerCase()}`,
      subscriberCount,
    })
    return ok(c, [channel('', 1250), channel('Shorts', 0)])
  })

  app.get('/member/video/account/telephoneAreaCodeList', (c) =>
    ok(
      c,
      ['+86', '+1', '+44', '+60', '+66'].map((code) => ({ code })),
    ),
  )
  app.get('/mix/cut/language', (c) => {
    const member = signedIn(c, world)
    const rows = Object.values(languages).map(({ id, name }) => ({
      aiLanguageId: id,
      languageName: inLanguageOf(member, name),
    }))
    return ok(c, rows)
  })
  app.get('/digital/order/cloud/phone/renew/config', (c) => ok(c, RENEWAL))
  app.get('/digital/order/category', (c) => ok(c, CATEGORIES))
  app.get('/digital/order/owner/url/:category/:id', (c) =>
    ok(c, `https://shop.example/${c.req.param('id')}/${c.req.param('category')}`),
  )

  // Last, since its path takes any word.
  app.get('/member/video/account/:id{[0-9]+}', (c) => {
    const member = signedIn(c, world)
    const account = findAccount(c, world)
    const master = member.accounts.find(({ id }) => id === Number(account.masterId))
    return ok(c, {
      ...listed(account, member, world),
      masterAccountName: master?.nickName,
      ...account.signIn,
    })
  })
}

/** The member's account that the path or the body names. */
function findAccount(c: Context, world: World, id: unknown = c.req.param('id')): DevAccount {
  const account = signedIn(c, world).accounts.find((one) => one.id === Number(id))
  if (!account) throw new Refusal('账号不存在', 'There is no such account')
  return account
}

/** As lists have it, which tell no sign-in. */
export function listed(account: DevAccount, member: DevMember, world: World): ShortVideoAccount {
  const site = SITES[account.siteCode as keyof typeof SITES]
  const language = Object.values(languages).find(({ id }) => id === account.lastLanguage)
  const isOwnPicture = account.avatar?.includes('/')
  return {
    ...account,
    // Dropped on the way.
    ...{ signIn: undefined },
    avatar:
      isOwnPicture || !account.avatar ? account.avatar : `${world.base}/media/avatars/${account.avatar}.webp`,
    siteName: site && inLanguageOf(member, site),
    lastLanguageName: language && inLanguageOf(member, language.name),
  }
}
