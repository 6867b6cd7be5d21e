/*
 * Lists the categories of one kind, named in the member's language.
 */
import type { Hono } from 'hono'
import type { TypeClass, TypeClassKind } from '../../src/types/creation'
import { ok } from '../reply'
import { categories } from '../seed/categories'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'

export function categoryRoutes(app: Hono, world: World): void {
  app.get('/digital/type/:kind', (c) => {
    const member = signedIn(c, world)
    // The kind comes from the path as text; one without categories gives an empty list, not an
    // error.
    const rows = categories[Number(c.req.param('kind')) as TypeClassKind] ?? []
    return ok(
      c,
      rows.map(({ id, name }): TypeClass => ({ id, typeName: inLanguageOf(member, name) })),
    )
  })
}
