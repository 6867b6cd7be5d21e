/*
 * Lists a member's materials, either searched and paged under the days they date from or as a
 * short plain list of one kind. Both endpoints filter the member's own list, keep its order and
 * turn the results into rows in the member's language. Grouping relies on that order, so the list
 * has to keep materials of one day together.
 */
import type { Hono } from 'hono'
import type { MaterialDateGroup, MemberMaterial } from '../../src/types/material'
import { ok, page } from '../reply'
import type { DevMaterial } from '../seed/materials'
import type { DevMember } from '../seed/members'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

interface ListRequest {
  pageNum?: number
  pageSize?: number
  type?: DevMaterial['kind']
  title?: string
}

export function materialRoutes(app: Hono, world: World): void {
  /** Pages and total count materials, whatever their days. */
  app.post('/member/material/list', async (c) => {
    const member = signedIn(c, world)
    // What is left after type and title are the paging fields, handed on to page.
    const { type, title = '', ...pages } = await c.req.json<ListRequest>()
    const words = title.trim().toLowerCase()
    // Without a type every kind matches, and an empty title matches every material. The search
    // ignores case and looks at the title in the member's language.
    const found = member.materials.filter(
      (material) =>
        (!type || material.kind === type) &&
        inLanguageOf(member, material.title).toLowerCase().includes(words),
    )
    // Cut into pages before grouping, so a day can end one page and appear again at the top of the
    // next.
    return ok(c, byDay(page(found, pages), member), found.length)
  })

  app.get('/member/material/last/list/:kind/:count', (c) => {
    const member = signedIn(c, world)
    const kind = c.req.param('kind')
    // A kind of -1 asks for all kinds.
    const found = member.materials.filter((material) => kind === '-1' || material.kind === kind)
    return ok(
      c,
      found.slice(0, Number(c.req.param('count'))).map((material) => materialRow(material, member)),
    )
  })
}

/**
 * Compares each material with the last group alone. Days in the order A, A, B give two groups, but
 * A, B, A would give three.
 */
function byDay(materials: DevMaterial[], member: DevMember): MaterialDateGroup[] {
  const groups: MaterialDateGroup[] = []
  for (const material of materials) {
    const dateGroup = material.time.slice(0, 10)
    const row = materialRow(material, member)
    const last = groups.at(-1)
    if (last?.dateGroup === dateGroup) last.memberMaterialList?.push(row)
    else groups.push({ dateGroup, memberMaterialList: [row] })
  }
  return groups
}

/**
 * Both realTime and duration come from the one stored length.
 */
const materialRow = (material: DevMaterial, member: DevMember): MemberMaterial => ({
  id: material.id,
  url: material.url,
  coverPic: material.coverPic,
  title: inLanguageOf(member, material.title),
  languageName: material.language && inLanguageOf(member, material.language),
  realTime: material.length,
  duration: material.length,
  source: inLanguageOf(member, material.source),
  classify: material.kind,
})
