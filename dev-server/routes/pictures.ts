/*
 * Keeps a member's AI pictures: creating, describing, submitting, renaming, listing and deleting
 * them. No job runs in the background. Submitting only notes the time in begun, and each reading
 * goes through asSent, which lets draw work out the progress and write it to the record before it
 * is sent.
 */
import type { Context, Hono } from 'hono'
import { VideoStatus, type AiImageTask } from '../../src/types/video'
import { isToFail, LASTS } from '../jobs'
import { ok, page, Refusal } from '../reply'
import type { DevMember } from '../seed/members'
import { DRAWN, type DevPicture } from '../seed/pictures'
import { inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'

/** The pictures that AI makes. */
export function pictureRoutes(app: Hono, world: World): void {
  app.post('/ai/img/list', async (c) => {
    const member = signedIn(c, world)
    const { title = '', ...pages } = await c.req.json<{ title?: string; pageNum: number; pageSize: number }>()
    // Rows are prepared before filtering because the title depends on the member's language and on
    // any renaming. An empty search matches every title.
    const rows = member.pictures
      .map((picture) => asSent(picture, member, world))
      .filter((picture) => picture.title?.includes(title))
    return ok(c, page(rows, pages), rows.length)
  })

  app.post('/ai/img/save/:kind', (c) => {
    const id = world.newId()
    const name = { zh: `图片 ${id}`, en: `Picture ${id}` }
    const record = { generatorType: Number(c.req.param('kind')), status: VideoStatus.making }
    // The id picks the drawing in turn, and the remainder keeps the index within the list. New
    // pictures go to the front.
    signedIn(c, world).pictures.unshift({ id, name, shows: DRAWN[id % DRAWN.length]!, record })
    return ok(c, id)
  })

  // Shared by the picture route and the material library's route, which both name the picture as
  // id in the path.
  const detail = (c: Context) => ok(c, asSent(findPicture(c, world), signedIn(c, world), world))
  const save = async (c: Context) => {
    const task = await c.req.json<AiImageTask>()
    describe(findPicture(c, world, task.id), task)
    return ok(c)
  }
  app.post('/ai/img/info/:id', detail)
  app.post('/ai/img/update/config', save)

  // The material library reads and writes every record as if it were a video's.
  const isPicture = (c: Context, id: unknown) =>
    signedIn(c, world).pictures.some((one) => one.id === Number(id))
  // Ids that are no picture go on to the next handler for this path, so these routes have to be
  // registered before the ones for videos.
  app.get('/aigc/info/:id', (c, next) => (isPicture(c, c.req.param('id')) ? detail(c) : next()))
  // The body is read here and again in save, which works because Hono keeps the parsed body of a
  // request.
  app.post('/aigc/update/config', async (c, next) =>
    isPicture(c, (await c.req.json<AiImageTask>()).id) ? save(c) : next(),
  )

  app.post('/ai/img/submit', async (c) => {
    const task = await c.req.json<AiImageTask>()
    const picture = findPicture(c, world, task.id)
    describe(picture, task)
    const [reference = ''] = task.referencePicList ?? []
    // If the first reference picture's address contains the name of a known drawing, that one is
    // shown; otherwise the picture keeps its own.
    picture.shows = DRAWN.find((name) => reference.includes(name)) ?? picture.shows
    picture.begun = Date.now()
    // Submitting again starts over: the finishing time is cleared, and the next reading replaces
    // the old pictures. For id 12 and a time ending in 45678 the taskId is P1245678.
    Object.assign(picture.record, {
      status: VideoStatus.generating,
      taskId: `P${picture.id}${picture.begun % 100_000}`,
      submitTime: timeText(new Date(picture.begun)),
      generatorTime: undefined,
    })
    return ok(c)
  })

  app.post('/ai/img/rename', async (c) => {
    const { id, title } = await c.req.json<AiImageTask>()
    // The title goes into the record, which asSent spreads over the generated name.
    findPicture(c, world, id).record.title = title
    return ok(c)
  })

  app.post('/ai/img/delete/:id', (c) => {
    const { pictures } = signedIn(c, world)
    // findPicture throws for an unknown id before splice runs, so indexOf cannot give -1 and
    // remove the wrong picture.
    pictures.splice(pictures.indexOf(findPicture(c, world)), 1)
    return ok(c)
  })
}

/** The member's picture that the path or the body names. */
function findPicture(c: Context, world: World, id: unknown = c.req.param('id')): DevPicture {
  const picture = signedIn(c, world).pictures.find((one) => one.id === Number(id))
  if (!picture) throw new Refusal('图片不存在', 'There is no such picture')
  return picture
}

/** Takes over what the member decides; the rest of a record is the server's. */
function describe({ record }: DevPicture, { prompt, imgSize, referencePicList }: AiImageTask): void {
  // All three are overwritten, so a field missing from the body is cleared.
  Object.assign(record, { prompt, imgSize, referencePicList })
}

function asSent(picture: DevPicture, member: DevMember, world: World): AiImageTask {
  // Has to come first, as it changes the record that is copied below.
  draw(picture, world)
  const { id, name, record } = picture
  return { title: inLanguageOf(member, name), ...record, id }
}

const COUNT = 4

/** The pictures appear one after the other. How far they are follows from the time. */
function draw({ shows, begun = 0, record }: DevPicture, world: World): void {
  // Finished, failed and unsubmitted pictures are left alone, so a result does not change after it
  // is reached.
  if (record.status !== VideoStatus.generating) return
  // Capped at 100, however late the reading comes. At 60 percent, 0.6 × 4 = 2.4 gives 2 pictures;
  // the first appears at 25.
  const rate = Math.min(100, Math.floor(((Date.now() - begun) / LASTS) * 100))
  // A failure shows from half time on. The return also keeps a late first reading from marking the
  // picture as generated.
  if (rate >= 50 && isToFail(record.prompt))
    return void Object.assign(record, { status: VideoStatus.failed, rate: -1, picUrlList: [] })
  const format = record.imgSize === 2 ? '-wide' : ''
  const picUrlList = Array.from(
    { length: Math.floor((rate / 100) * COUNT) },
    (_, index) => `${world.base}/media/pictures/${shows}-${index + 1}${format}.webp`,
  )
  Object.assign(record, { rate, picUrlList, coverPic: picUrlList[0] })
  // The finishing time follows from the start and not from the moment someone looks.
  if (rate === 100)
    Object.assign(record, {
      status: VideoStatus.generated,
      generatorTime: timeText(new Date(begun + LASTS)),
    })
}
