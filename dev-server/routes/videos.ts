/*
 * Keeps the member's digital videos: lists and details them, saves changes, creates and deletes.
 * What is stored is a DevVideo whose record holds the fields the app has saved; what is sent is
 * built from it by asSent, which first lets bringUpToDate work on the video and then adds names,
 * pictures and any unpaid order. findVideo is the common way to a single video and throws a
 * refusal when there is none, so its callers go on without a check.
 */
import type { Context, Hono } from 'hono'
import { OrderType } from '../../src/types/order'
import { MATRIX_RELEASE } from '../../src/types/videoPublish'
import { MakingType, type AigcTask, type DigitalVideo } from '../../src/types/video'
import { dubbingOf } from '../dubbing'
import { bringUpToDate } from '../jobs'
import { ok, page, Refusal } from '../reply'
import { languageOf } from '../seed/languages'
import type { DevMember } from '../seed/members'
import { inLanguageOf } from '../seed/text'
import type { DevVideo } from '../seed/videos'
import { signedIn, type World } from '../world'
import { figurePicture } from './figures'
import { cancelOutdated, unpaidOrder } from '../orders'

/** The records of digital videos, whatever their kind. */
export function videoRoutes(app: Hono, world: World): void {
  app.get('/digital/video/list', (c) => {
    const member = signedIn(c, world)
    const { status, title = '' } = c.req.query()
    // Filters what is sent, not what is stored, so the search works on the title in the member's
    // language. The query gives text, so the status is compared as text.
    const rows = videosOf(member, world).filter(
      (video) => (!status || String(video.status) === status) && video.title?.includes(title),
    )
    // Release figures are looked up for the shown page only, and are laid over the video's own
    // fields.
    const shown = page(rows, c.req.query()).map((video) => ({ ...video, ...releaseOf(video, member) }))
    return ok(c, shown, rows.length)
  })

  const detail = (c: Context) => asSent(findVideo(c, world), signedIn(c, world), world)
  app.get('/aigc/info/:id', (c) => ok(c, detail(c)))
  app.get('/digital/video/info/:id', (c) => ok(c, withoutWorks(detail(c))))

  // Every save sends some fields, or the whole record, and changes just these.
  const save = async (c: Context) => {
    const fields = await c.req.json<AigcTask>()
    // Fields that the body leaves out keep their values. The video is named by id or, failing
    // that, by shortVideoId.
    Object.assign(findVideo(c, world, fields.id ?? fields.shortVideoId).record, fields)
    return ok(c)
  }
  app.post('/digital/video', async (c) => {
    const fields = await c.req.json<DigitalVideo>()
    const member = signedIn(c, world)
    // The body is read again in save, which works because Hono keeps it after the first read.
    // cancelOutdated has to come after the save, so that it is given the video with its new
    // fields.
    keepOwn(fields, member, world)
    await save(c)
    cancelOutdated(world, member, findVideo(c, world, fields.id))
    return ok(c)
  })
  app.post('/digital/video/rename', save)
  app.post('/aigc/update/draft', save)
  app.post('/aigc/update/config', save)
  app.post('/digital/video/save/text/byAi', save)
  app.post('/digital/video/save/timbre/byAi', save)
  app.post('/digital/video/save/sticker/info/byAi', save)
  app.post('/digital/video/save/bg/music/byAi', save)

  app.get('/digital/video/delete/:id', (c) => {
    const { videos } = signedIn(c, world)
    // findVideo throws for an unknown id before splice runs, so the index is never -1, which would
    // delete the last video.
    videos.splice(videos.indexOf(findVideo(c, world)), 1)
    return ok(c)
  })

  app.post('/aigc/save/:kind', (c) => {
    const id = world.newId()
    const videoSource = Number(c.req.param('kind')) as AigcTask['videoSource']
    const name = { zh: `创作 ${id}`, en: `Creation ${id}` }
    // Newest first, with a record that holds little more than its kind; the saves fill in the
    // rest.
    signedIn(c, world).videos.unshift({
      id,
      name,
      product: 'candle',
      record: { videoSource, status: 0, step: 0 },
    })
    return ok(c, id)
  })
}

/** What only the pages of AI hear: the number and the times of each work. */
const OF_WORKS = /^(taskId|(noM|m)ixing(Submit|Generator)Time)$/

/**
 * Returns a copy without taskId and the four times, such as mixingSubmitTime and
 * noMixingGeneratorTime.
 */
const withoutWorks = (video: AigcTask) =>
  Object.fromEntries(Object.entries(video).filter(([key]) => !OF_WORKS.test(key)))

function releaseOf({ id: videoId, videoUrl }: DigitalVideo, { releases }: DevMember): Partial<DigitalVideo> {
  // Releases of a matrix are passed over. Without a release, or without a finished url, the empty
  // object adds nothing to the row.
  const release = releases.find((one) => one.videoId === videoId && one.type !== MATRIX_RELEASE)
  if (!release || !videoUrl) return {}
  const { id, likes, comments, plays } = release
  return {
    videoPublishId: id,
    publishVideoUrl: `${videoUrl}?published`,
    likeCount: likes,
    commentCount: comments,
    playCount: plays,
  }
}

/** A figure or a voice that the member has recorded for one video can be chosen for others. It comes with each save. */
export function keepOwn(
  fields: Pick<DigitalVideo, `${'people' | 'timbre'}${'Making' | 'Name' | 'MakingSource'}`>,
  { figures, voices }: DevMember,
  world: World,
): void {
  const { peopleMaking, peopleName, peopleMakingSource: videoUrl } = fields
  const { timbreMaking, timbreName, timbreMakingSource: sampleUrl } = fields
  // The member gave one name, so it serves for both languages.
  const named = (name: string) => ({ id: world.newId(), name: { zh: name, en: name } })
  // The same figure arrives with each save, so its url decides whether it is already there. Saving
  // it under another name adds no second entry.
  const isFigureKept = figures.some((figure) => figure.videoUrl === videoUrl)
  if (peopleMaking === MakingType.own && peopleName && videoUrl && !isFigureKept)
    figures.unshift({ ...named(peopleName), picUrl: `${world.base}/media/figures/momo.webp`, videoUrl })
  const isKept = voices.some((voice) => voice.sampleUrl === sampleUrl)
  if (timbreMaking === MakingType.own && timbreName && sampleUrl && !isKept)
    voices.unshift({ ...named(timbreName), sampleUrl })
}

/** The member's video that the path or the body names. */
export function findVideo(c: Context, world: World, id: unknown = c.req.param('id')): DevVideo {
  // Searches this member's videos alone, so the id of someone else's video is refused like an
  // unknown one. A missing id becomes NaN, which equals nothing.
  const video = signedIn(c, world).videos.find((one) => one.id === Number(id))
  if (!video) throw new Refusal('视频不存在', 'There is no such video')
  return video
}

/** The member's videos as lists have them. */
export const videosOf = (member: DevMember, world: World) =>
  member.videos.map((video) => asSent(video, member, world))

function asSent(video: DevVideo, member: DevMember, world: World): AigcTask {
  // Has to come before the fields are read, so that the reply shows the state it leaves behind.
  bringUpToDate(video, world)
  const { id, name, language, record } = video
  const order = unpaidOrder(world, member, { orderType: OrderType.video, shortVideoId: id })
  // A language set on the video itself goes before the one its record names by id.
  const spoken = language ?? languageOf(record.languageId)?.name
  // Later entries win. The record may replace the title, the order and the dubbing may replace
  // fields of the record, and the id comes last because saves can write an id into the record.
  // Order fields appear only while an order is unpaid, and the dubbing only once mixingSubmitTime
  // is set.
  return {
    title: inLanguageOf(member, name),
    ...record,
    peoplePicUrl: figurePicture(record.peopleId, member, world),
    ...(order && { orderNo: order.orderNo, orderStatus: 1, ...order.price }),
    videoLanguage: spoken && inLanguageOf(member, spoken),
    ...(record.mixingSubmitTime && dubbingOf(record, member, world)),
    id,
  }
}
