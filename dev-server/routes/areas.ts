/*
 * Serves the region tree from a flat list in which areas name their parent: the top level, the
 * children of one area, or one area by its id.
 */
import type { Hono } from 'hono'
import { ok, Refusal } from '../reply'
import { areas, type DevArea } from '../seed/areas'

/** The regions of delivery addresses, asked for one level at a time. */
export function areaRoutes(app: Hono): void {
  app.post('/area/getAllCommonAreaInfo', (c) => ok(c, childrenOf(undefined)))

  app.post('/area/getCommonAreaInfo', async (c) => {
    const { id } = await c.req.json<{ id: number }>()
    return ok(c, childrenOf(id))
  })

  app.get('/area/getCommonAreaInfoById', (c) => {
    const area = areas.find(({ id }) => id === Number(c.req.query('id')))
    if (!area) throw new Refusal('地区不存在', 'There is no such region')
    return ok(c, area)
  })
}

/**
 * Areas without a parent are the top level, so an undefined id selects exactly those.
 */
const childrenOf = (id?: number): DevArea[] => areas.filter(({ parent }) => parent === id)
