import { Hono } from 'hono'
import { cors } from 'hono/cors'
import { answerFaults } from '../faults'
import type { World } from '../world'
import { aiLiveServer } from './aiServer'
import { pcSuite } from './pc'

/** The machines of a live room on the local network, by the host under which each is reached. */
export function deviceServers(world: World): Map<string, Hono> {
  const { pc, otherPc, aiServer } = world.devices
  return new Map([
    [new URL(pc.address).host, device(world, 'PC', pcSuite(world, pc))],
    [new URL(otherPc.address).host, device(world, 'other PC', pcSuite(world, otherPc))],
    [new URL(aiServer.address).host, device(world, 'AI', aiLiveServer(world))],
  ])
}

function device(world: World, name: string, calls: Hono): Hono {
  const app = new Hono()
  app.use(cors())
  app.use(async (c, next) => {
    // A machine takes no plain text for JSON.
    if (c.req.header('content-type')?.startsWith('text/')) return c.body(null, 415)
    return next()
  })
  app.use(
    answerFaults(world, {
      refuse: (c, code) => c.json({ code, msg: BUSY, data: BUSY }),
      answer: (c, data) => c.json(data),
    }),
  )
  app.route('/', calls)
  app.onError((error, c) => {
    world.say(`${name} ${c.req.method} ${c.req.path}: ${error.message}`)
    return c.json({ code: 500, msg: '设备出错' }, 500)
  })
  app.notFound((c) => {
    world.say(`${name} ${c.req.method} ${c.req.path}: nothing there`)
    return c.json({ code: 404, msg: '设备不支持该操作' }, 404)
  })
  return app
}

/** Some calls tell why in `msg`, others in `data`. */
const BUSY = '设备繁忙，请稍后再试'
