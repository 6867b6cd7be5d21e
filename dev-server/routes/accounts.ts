/*
 * Answers the app's requests about a member's social media accounts: listing them, changing their
 * role, profile or sign-in, and offering the choices its forms need. Handlers reach a single
 * account through findAccount, which searches the signed-in member's accounts and throws a Refusal
 * otherwise. Changes are written straight into the found object, so the next request sees them. On
 * the way out, listed turns a stored account into a row with full picture address and names in the
 * member's language.
 */
import type { Context, Hono } from 'hono'
import type { AccountPrivacyOptions } from '../../src/types/privacy'
import {
  AccountMaster,
  AccountStatus,
  type AccountGroups,
  type AccountSite,
  type ShortVideoAccount,
  type YoutubeChannel,
} from '../../src/types/thirdAccount'
import { ok, Refusal } from '../reply'
import { CATEGORIES, privacyOf, RENEWAL, SITES, type DevAccount } from '../seed/accounts'
import { languageOf } from '../seed/languages'
import type { DevMember } from '../seed/members'
import { inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'

/** That can still be applied for under one master. */
const MOST_FOLLOWERS = 3

/** The members' accounts on social platforms. */
export function accountRoutes(app: Hono, world: World): void {
  const groups = (c: Context) => ok(c, groupsOf(signedIn(c, world), world))
  app.get('/member/video/account/group', groups)
  app.post('/live/control/account/list', groups)

  app.get('/member/video/account/retry/auth/:id', (c) => {
    findAccount(c, world).accountStatus = AccountStatus.active
    return ok(c)
  })

  app.get('/member/video/account/cancel/auth/:id', (c) => {
    const { accounts } = signedIn(c, world)
    // Relies on findAccount throwing for an unknown id: otherwise indexOf would give -1 and splice
    // would remove the last account.
    accounts.splice(accounts.indexOf(findAccount(c, world)), 1)
    return ok(c)
  })

  app.get('/member/video/account/use/confirm/:id', (c) => {
    // Called for its check alone: an id that is not the member's is refused, and nothing is
    // changed.
    findAccount(c, world)
    return ok(c)
  })

  const changeRole = (c: Context, { id, isMaster, masterId, siteCode, lastLanguage }: ShortVideoAccount) => {
    const account = findAccount(c, world, id)
    // The master has to be one of the member's own accounts. A missing masterId becomes NaN, which
    // equals no id.
    const master = signedIn(c, world).accounts.find((one) => one.id === Number(masterId))
    if (isMaster === AccountMaster.follower && !master)
      throw new Refusal('请选择主账号', 'Please choose a main account')
    // Runs after the refusal above, so a rejected request leaves the account as it was. With no
    // master found, masterId is set to undefined, which ends an earlier tie. A master's language
    // wins over the one sent, and a missing siteCode keeps the present one.
    Object.assign(account, {
      isMaster,
      masterId: master?.id,
      siteCode: siteCode ?? account.siteCode,
      lastLanguage: master?.lastLanguage ?? Number(lastLanguage),
    })
  }
  const changeProfile = (c: Context, { id, ...profile }: ShortVideoAccount) => {
    const { nickName, displayName, avatar, summary, ownerUrl } = profile
    const { categoryOneId, categoryTwoId, categoryThreeId } = profile
    // Copies named fields, so other parts of the body never reach the account. A field that the
    // body lacks is overwritten with undefined, which means a request has to carry the whole
    // profile.
    Object.assign(findAccount(c, world, id), {
      nickName,
      displayName,
      avatar,
      summary,
      ownerUrl,
      categoryOneId,
      categoryTwoId,
      categoryThreeId,
      profileUpdateStatus: 1,
      lastUpdateProfileTime: timeText(new Date()),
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
    // The role goes first because it can be refused for want of a master; the profile is then
    // still untouched.
    changeRole(c, account)
    changeProfile(c, account)
    return ok(c)
  })

  app.post('/member/video/account/update/sale', async (c) => {
    // What remains of the body after id and siteCode replaces signIn as a whole. Lists blank it,
    // and the route for a single account spreads it into its reply.
    const { id, siteCode, ...credentials } = await c.req.json<{ id: number; siteCode: string }>()
    Object.assign(findAccount(c, world, id), { siteCode, signIn: credentials, validateStatus: 3 })
    return ok(c)
  })

  // Serves two paths and ignores the platform in the second, so the same sites are offered for
  // each platform.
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
    // Stored platforms are compared in lower case, so 'TikTok' in the path finds accounts under
    // 'tiktok'.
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
    // An empty name stands for the main channel. For account 7 called Ada it gives the title
    // 'Ada', where trim drops the trailing space, and the customUrl 'channel7'; 'Shorts' gives
    // 'Ada Shorts' and 'channel7shorts'.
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
    // listed has blanked signIn, so the fields are taken from the stored account instead. Spread
    // last, they win over fields of the same name; an account without any adds nothing.
    return ok(c, {
      ...listed(account, member, world),
      masterAccountName: master?.nickName,
      ...account.signIn,
    })
  })
}

/** Masters with their followers. */
function groupsOf(member: DevMember, world: World): AccountGroups {
  const groups: AccountGroups = {}
  for (const account of member.accounts) {
    // Followers get no entry of their own here; they appear in the childList of the account that
    // their masterId names.
    if (account.isMaster === AccountMaster.follower) continue
    // If account 1 is a master and accounts 2 and 3 have masterId 1, the platform's list gets one
    // entry for 1 with 2 and 3 inside. A master without followers has an empty childList.
    const childList = member.accounts
      .filter(({ masterId }) => Number(masterId) === account.id)
      .map((follower) => listed(follower, member, world))
    ;(groups[account.platform] ??= []).push({ ...listed(account, member, world), childList })
  }
  return groups
}

/** The member's account that the path or the body names. */
function findAccount(c: Context, world: World, id: unknown = c.req.param('id')): DevAccount {
  // An undefined id from a body falls back to the path parameter through the default. On a route
  // without one, Number gives NaN and the request is refused.
  const account = signedIn(c, world).accounts.find((one) => one.id === Number(id))
  if (!account) throw new Refusal('账号不存在', 'There is no such account')
  return account
}

/** As lists have it, which tell no sign-in. */
export function listed(account: DevAccount, member: DevMember, world: World): ShortVideoAccount {
  const site = SITES[account.siteCode as keyof typeof SITES]
  const language = languageOf(account.lastLanguage)
  // A slash marks a complete picture address, which is passed on unchanged. A bare name such as
  // 'ada' becomes /media/avatars/ada.webp under world.base.
  const isOwnPicture = account.avatar?.includes('/')
  // The fields after the spread have to stay after it, or the stored signIn and the bare avatar
  // name would win.
  const row = {
    ...account,
    // Dropped on the way.
    signIn: undefined,
    avatar:
      isOwnPicture || !account.avatar ? account.avatar : `${world.base}/media/avatars/${account.avatar}.webp`,
    siteName: site && inLanguageOf(member, site),
    lastLanguageName: language && inLanguageOf(member, language.name),
  }
  return row
}
