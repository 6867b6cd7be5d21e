import type { Context, Hono } from 'hono'
import type { AiImageTask } from '../../src/types/video'
import { ok, page, Refusal } from '../reply'
import type { DevMember } from '../seed/members'
import type { DevPicture } from '../seed/pictures'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

/** The pictures that AI makes. */
export function pictureRoutes(app: Hono, world: World): void {
  app.post('/ai/img/list', async (c) => {
    const member = signedIn(c, world)
    const { title = '', ...pages } = await c.req.json<{ title?: string; pageNum: number; pageSize: number }>()
    const rows = member.pictures
      .map((picture) => asSent(picture, member, world))
      .filter((picture) => picture.title?.includes(title))
    return ok(c, page(rows, pages), rows.length)
  })

  app.post('/ai/img/save/:kind', (c) => {
    const id = world.newId()
    const name = { zh: `图片 ${id}`, en: `Picture ${id}` }
    const record = { generatorType: Number(c.req.param('kind')) }
    signedIn(c, world).pictures.unshift({ id, name, record })
    return ok(c, id)
  })

  app.post('/ai/img/rename', async (c) => {
    const { id, title } = await c.req.json<AiImageTask>()
    findPicture(c, world, id).record.title = title
    return ok(c)
  })

  app.post('/ai/img/delete/:id', (c) => {
    const { pictures } = signedIn(c, world)
    pictures.splice(pictures.indexOf(findPicture(c, world)), 1)
    return ok(c)
  })
}

/** The member's picture that the path or the body names. */
export function findPicture(c: Context, world: World, id: unknown = c.req.param('id')): DevPicture {
  const picture = signedIn(c, world).pictures.find((one) => one.id === Number(id))
  if (!picture) throw new Refusal('图片不存在', 'There is no such picture')
  return picture
}

function asSent({ id, name, product, record }: DevPicture, member: DevMember, world: World): AiImageTask {
  const coverPic = product && `${world.base}/media/products/${product}.webp`
  return { title: inLanguageOf(member, name), coverPic, ...record, id }
}
