/*
 * Serves a member's referral code, the team list they have invited, sign-up through an invitation
 * and the links for getting the app. The referral code and the team are read from the signed-in
 * member. Registration and the app links need no sign-in, as a newcomer has no account yet.
 */
import type { Hono } from 'hono'
import type { AppDownloadLinks, InviteInfo } from '../../src/types/invite'
import { SendType } from '../../src/types/signIn'
import { ok } from '../reply'
import { signedIn, type World } from '../world'
import { memberByCode } from './session'

interface NewcomerBody {
  phonenumber: string
  verCode: string
  /** Who has invited; "" when the link does not tell. */
  memberId: string
}

export function invitationRoutes(app: Hono, world: World): void {
  app.get('/member/myInfo/invite', (c) => {
    const { referralCode } = signedIn(c, world)
    const info: InviteInfo = { referralCode }
    return ok(c, info)
  })

  app.post('/member/myInfo/inviteProfitTeamList', (c) => ok(c, signedIn(c, world).invited))

  app.post('/member/user/invite/register', async (c) => {
    const { phonenumber, verCode, memberId } = await c.req.json<NewcomerBody>()
    // The inviter goes along as memberId stands in the body, so "" reaches memberByCode when the
    // link named nobody.
    memberByCode(world, { phonenumber }, SendType.phone.register, { verCode, invitedBy: memberId })
    return ok(c)
  })

  app.post('/member/user/getAppUrl', (c) => {
    const links: AppDownloadLinks = {
      android: 'https://apps.example/quvimora.apk',
      ios: 'https://apps.example/quvimora',
      default: 'https://apps.example/',
    }
    return ok(c, links)
  })
}
