import type { Hono } from 'hono'
import type { VideoPublish } from '../../src/types/videoPublish'
import { clip, cover, onPlatform } from '../clips'
import { ok, Refusal } from '../reply'
import type { DevMember } from '../seed/members'
import type { DevRelease } from '../seed/releases'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

export function releaseRoutes(app: Hono, world: World): void {
  app.post('/member/index/videoPublishTop', async (c) => {
    const member = signedIn(c, world)
    const { platform } = await c.req.json<{ platform?: string | null }>()
    return ok(
      c,
      onPlatform(member.releases, platform).map((release) => videoPublish(release, member, world)),
    )
  })

  app.post('/member/video/deletePublish', (c) => {
    const { releases } = signedIn(c, world)
    const at = releases.findIndex((release) => release.id === Number(c.req.query('videoPublishId')))
    if (at < 0) throw new Refusal('发布记录不存在', 'There is no such release')
    releases.splice(at, 1)
    return ok(c)
  })
}

function videoPublish(release: DevRelease, member: DevMember, world: World): VideoPublish {
  return {
    videoPublishId: release.id,
    shortVideoDesc: inLanguageOf(member, release.desc),
    shortVideoCoverPic: cover(release.product, world),
    shortVideoUrl: clip(release.product, world),
    videoPlayTime: '00:05',
    languageName: inLanguageOf(member, release.language),
    accumulatedProfit: release.profit,
    likeCount: release.likes,
    commentCount: release.comments,
    playCount: release.plays,
  }
}
