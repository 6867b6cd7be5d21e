/*
 * Connects a platform account in three steps that share the authorizations list. The app asks for
 * a link and gets a token with it, the page behind the link records the user's decision, and the
 * app then queries with the token. Only the query changes the member's accounts: it renews the one
 * chosen or adds a new one, and it is refused as long as no account id is recorded.
 */
import type { Hono } from 'hono'
import { html } from 'hono/html'
import { AccountMaster, AccountStatus } from '../../src/types/thirdAccount'
import { htmlPage } from '../html'
import { ok, Refusal } from '../reply'
import type { DevAccount } from '../seed/accounts'
import { timeText } from '../seed/text'
import { signedIn, type World } from '../world'

/** A member's wish to connect an account, which the platform's own page decides. */
interface Authorization {
  token: string
  platform: string
  /** Those that the member has connected there before. */
  known: DevAccount[]
  /**
   * Set once the page is answered with a new or known account; absent before that and after a
   * refusal.
   */
  accountId?: number
}

/** How members connect an account of a platform. */
export function authorizationRoutes(app: Hono, world: World): void {
  // Held in memory and created anew with each call of authorizationRoutes, so links from before a
  // restart are no longer found.
  const authorizations: Authorization[] = []

  app.get('/member/video/account/tiktok/auth/url', (c) => {
    const { accounts } = signedIn(c, world)
    const token = crypto.randomUUID()
    // Lower-cased before it is compared with the accounts and stored in them: Tiktok becomes
    // tiktok, and no platform at all means tiktok.
    const platform = c.req.query('platform')?.toLowerCase() ?? 'tiktok'
    authorizations.push({ token, platform, known: accounts.filter((one) => one.platform === platform) })
    return ok(c, { first: `${world.base}/dev/authorize?token=${token}`, second: token })
  })

  app.get('/member/video/account/tiktok/auth/query/:token', (c) => {
    const { accounts } = signedIn(c, world)
    const authorization = authorizations.find(({ token }) => token === c.req.param('token'))
    if (!authorization?.accountId) throw new Refusal('尚未完成授权', 'The authorization is not finished yet')
    const { accountId: id, platform } = authorization
    // Entries stay in the list, so the same token can be queried twice. The first query after
    // allowing adds the account, and the second finds it by id and only renews it, which avoids a
    // duplicate.
    const renewed = accounts.find((account) => account.id === id)
    if (renewed) Object.assign(renewed, { videoFlag: 1, authTime: timeText(new Date()) })
    else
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
    const { platform, known } = findAuthorization(c.req.query('token'))
    return c.html(
      htmlPage(
        `授权 Authorize · ${platform}`,
        html`<p class="note">允许 Quvimora 发布视频？ Allow Quvimora to publish videos?</p>
          <form method="post">
            <button name="result" value="allow">允许 Allow</button>
            ${known.map(
              ({ id, nickName }) =>
                html`<button name="result" value="${id}">${nickName}: 续期 Renew</button>`,
            )}
            <button name="result" value="refuse" class="plain">拒绝 Refuse</button>
          </form>`,
      ),
    )
  })
  // The form has no action, so the browser posts to the page's own address and the token arrives
  // in the query again.
  app.post('/dev/authorize', async (c) => {
    const authorization = findAuthorization(c.req.query('token'))
    const { result } = await c.req.parseBody()
    const renewed = authorization.known.find(({ id }) => String(id) === result)
    // Allowing reserves an id for the account that the query will add. With 12 as the result,
    // account 12 is renewed if it is among the known ones; a refusal or any other id leaves
    // undefined.
    authorization.accountId = result === 'allow' ? world.newId() : renewed?.id
    return c.html(htmlPage('已处理 Done', html`<p>请返回应用。Please go back to the app.</p>`))
  })

  function findAuthorization(token?: string): Authorization {
    const found = authorizations.find((one) => one.token === token)
    if (!found) throw new Refusal('授权链接已失效', 'This link is no longer valid')
    return found
  }
}
