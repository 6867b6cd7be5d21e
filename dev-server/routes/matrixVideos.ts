/*
 * Lists, shows, deletes and publishes the videos of mix cut and learning tasks, with the same
 * endpoints for both kinds. Videos are kept inside their tasks, so each request starts from the
 * member's tasks and works its way to a video. Rows combine the progress of making a video, the
 * state of its publication and a share of the release's figures. Footage is borrowed from the
 * task's shots, or from a stock clip where there is none.
 */
import type { Context, Hono } from 'hono'
import { MatrixVideoStatus, type MatrixVideo, type MatrixVideoInfo } from '../../src/types/matrix'
import type { MixCutShot } from '../../src/types/mixCut'
import type { ShortVideoAccount } from '../../src/types/thirdAccount'
import { PublishStatus } from '../../src/types/videoPublish'
import { clip, cover } from '../clips'
import { findTask } from '../matrixTasks'
import { isMade, progressOf, publishVideos, releaseOf } from '../matrixVideos'
import { lengthOf, voicesOf } from '../matrixSales'
import { soldThrough } from '../releaseSales'
import { ok, Refusal } from '../reply'
import type { DevMatrixTask } from '../seed/matrixTasks'
import type { DevMatrixVideo } from '../seed/matrixVideos'
import type { DevMember } from '../seed/members'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'
import { listed } from './accounts'
import { statusOf } from './releases'

/** The videos that matrix tasks have made. The endpoints of the two kinds differ in how they begin. */
export function matrixVideoRoutes(app: Hono, world: World): void {
  const kinds: [path: string, tasksOf: (member: DevMember) => DevMatrixTask[]][] = [
    ['/mix/cut', ({ mixCutTasks }) => mixCutTasks],
    ['/matrix/task', ({ learningTasks }) => learningTasks],
  ]
  for (const [path, tasksOf] of kinds) {
    const rows = (c: Context) => {
      const member = signedIn(c, world)
      const task = findTask(tasksOf(member), c.req.param('id'))
      return task.videos.map((video) => videoRow(video, task, member, world))
    }
    app.get(`${path}/video/list/:id`, (c) => ok(c, rows(c)))
    // Rows carry the status as text, so it is turned back into a number for the comparison.
    app.get(`${path}/generator/list/:id`, (c) =>
      ok(
        c,
        rows(c).filter(({ status }) => Number(status) === MatrixVideoStatus.generated),
      ),
    )

    // A video has two ids: its own for detail and deletion, and publicationId for publishing. Both
    // arrive as the path's id, so the key says which one is meant. The task is returned too, since
    // a video does not name it.
    const find = (c: Context, key: 'id' | 'publicationId') => {
      for (const task of tasksOf(signedIn(c, world))) {
        const video = task.videos.find((one) => one[key] === Number(c.req.param('id')))
        if (video) return { task, video }
      }
      throw new Refusal('视频不存在', 'There is no such video')
    }

    app.get(`${path}/video/detail/:id`, (c) => {
      const { task, video } = find(c, 'id')
      return ok(c, videoInfo(video, task, signedIn(c, world), world))
    })

    app.post(`${path}/delete/video/:id`, (c) => {
      const { task, video } = find(c, 'id')
      task.videos.splice(task.videos.indexOf(video), 1)
      return ok(c)
    })

    app.get(`${path}/update/publish/:id`, (c) => {
      const { task, video } = find(c, 'publicationId')
      // Refuses a video that is not made yet, one whose task still owes payment, and one already
      // sent, unless that publication has failed.
      if (!canPublish(video, task)) throw new Refusal('视频已提交发布', 'This video has been sent already')
      publishVideos(task, [{ video, at: Date.now() }], signedIn(c, world), world)
      return ok(c)
    })
  }
}

/** Once, and again where its account has refused it. */
const canPublish = (video: DevMatrixVideo, { owes }: DevMatrixTask) =>
  !owes && isMade(video) && (!video.publication || statusOf(video.publication) === PublishStatus.failed)

/**
 * Figures are added once the video has a publication, while footage and the publish button need
 * just a finished video.
 */
export function videoRow(
  video: DevMatrixVideo,
  task: DevMatrixTask,
  member: DevMember,
  world: World,
): MatrixVideo {
  const { id, publicationId, publication } = video
  const { status, rate } = progressOf(video)
  const { platform, lastLanguageName } = ownerOf(video, member, world)
  const release = publication && releaseOf(task, member)
  // The release counts for all its publications together, so each video shows an equal part,
  // rounded down: 100 likes over 3 publications show as 33 each. Called just where release is
  // known to exist, which the assertion relies on.
  const shared = (count: number) => Math.floor(count / release!.publications.length)
  return {
    id,
    status: `${status}`,
    rate,
    platform,
    lastLanguageName,
    shortVideoName: task.record.name ?? inLanguageOf(member, task.name),
    ...(isMade(video) && {
      ...footageOf(video, task, world),
      publishStatus: publication ? statusOf(publication) : PublishStatus.unpublished,
      shortVideoPublishPlatformId: publicationId,
      showPublishButton: canPublish(video, task),
    }),
    ...(release && {
      likeCount: shared(release.likes),
      commentCount: shared(release.comments),
      playCount: shared(release.plays),
      accumulatedProfit: soldThrough(release, member, publicationId).profit,
    }),
  }
}

function videoInfo(
  video: DevMatrixVideo,
  task: DevMatrixTask,
  member: DevMember,
  world: World,
): MatrixVideoInfo {
  const { nickName, avatar, isMaster, siteName } = ownerOf(video, member, world)
  // Texts of a shot are stored by the id of the task's account entry, not by the account's own id,
  // so the entry has to be found first. Where it has no text for a shot, or an empty one, the
  // shot's common text is shown.
  const entry = task.accounts.find(({ shortVideoAccountId }) => shortVideoAccountId === video.accountId)
  return {
    id: video.id,
    nickName,
    avatar,
    isMaster,
    siteName,
    ...voicesOf(task, member),
    videoTime: lengthOf(task),
    shotList: shotsOf(task, world).map(({ mixCutShotTextList: texts, ...shot }) => ({
      ...shot,
      shotText:
        texts?.find(({ mixCutAccountId }) => mixCutAccountId === entry?.id)?.mixCutText || shot.shotText,
    })),
  }
}

/**
 * An account that the member no longer has gives an empty object, so its fields are left undefined
 * and the row can still be shown.
 */
function ownerOf({ accountId }: DevMatrixVideo, member: DevMember, world: World): Partial<ShortVideoAccount> {
  const account = member.accounts.find(({ id }) => id === accountId)
  return account ? listed(account, member, world) : {}
}

/** The server only pretends to cut: each video is one of the materials. */
function footageOf(video: DevMatrixVideo, task: DevMatrixTask, world: World) {
  const materials = shotsOf(task, world).flatMap(({ mixCutShotStuffList = [] }) => mixCutShotStuffList)
  // Materials are dealt out in turn by the video's position: with 3 materials, the videos at 0 to
  // 4 get 0, 1, 2, 0, 1. With no materials the remainder is NaN, which finds nothing, and the
  // stock clip is used.
  const { url, coverPic } = materials[task.videos.indexOf(video) % materials.length] ?? footage(task, world)
  return { url, coverPic, videoTime: lengthOf(task) }
}

const footage = ({ product = 'candle' }: DevMatrixTask, world: World) => ({
  url: clip(product, world),
  coverPic: cover(product, world),
})

/**
 * A task without shots is treated as one shot of 5 seconds with the task's own footage, so callers
 * need no separate case for it.
 */
const shotsOf = (task: DevMatrixTask, world: World): MixCutShot[] =>
  task.shots ?? [{ id: task.id, shotTime: 5, mixCutShotStuffList: [footage(task, world)] }]
