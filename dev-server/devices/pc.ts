import { Hono } from 'hono'
import { DeviceReplyCode } from '../../src/types/liveDevice'
import { LiveStatus, type LiveLayer } from '../../src/types/live'
import { findLiveSession } from '../liveSessions'
import { tellLivePhones } from '../livePhones'
import type { World } from '../world'
import { broadcasterOf, listedServer, type DevPc } from './state'

const { done, refused, notReady } = DeviceReplyCode

/** The program on a member's computer. */
export function pcSuite(world: World, pc: DevPc): Hono {
  const app = new Hono()
  const { aiServer } = world.devices

  app.get('/device_id', (c) => c.json({ code: done, data: pc.id }))
  app.post('/server_list', (c) =>
    c.json({ code: done, data: { servers: [listedServer(aiServer), ...SILENT] } }),
  )

  app.post('/push', async (c) => {
    pc.cameraType = (await c.req.json<{ cameraType: number }>()).cameraType
    return c.json({ code: done })
  })

  app.post('/start_live', async (c) => {
    const { liveSessionNo } = await c.req.json<{ liveSessionNo: string }>()
    const session = findLiveSession(world, liveSessionNo)
    const program = aiServer.programs.get(liveSessionNo)
    if (!session || !program) return c.json({ code: refused, data: '请先发布该场次的节目单' })
    if (pc.onAir && pc.onAir !== liveSessionNo)
      return c.json({ code: refused, data: '当前已有直播正在进行，请先结束' })
    if (!pc.cameraType) return c.json({ code: refused, data: '未收到摄像头画面' })
    if (program.asksLeft > 0) return c.json({ code: notReady, msg: 'AI 正在生成节目，请稍后再试' })
    pc.onAir = liveSessionNo
    aiServer.isLive = true
    session.liveStatus = LiveStatus.live
    return c.json({ code: done })
  })

  app.post('/stop_live', async (c) => {
    const { memberId, liveSessionNo } = await c.req.json<{
      memberId: string | number
      liveSessionNo: string
    }>()
    const member = world.members.find(({ id }) => id === String(memberId))
    const session = member?.liveSessions.find((one) => one.liveSessionNo === liveSessionNo)
    // One that a phone films is broadcast by whichever PC is linked.
    const isOwn = session && (broadcasterOf(world.devices, session) ?? pc.id) === pc.id
    if (session?.liveStatus !== LiveStatus.live || !isOwn)
      return c.json({ code: refused, data: '该场次没有正在进行的直播' })
    session.liveStatus = LiveStatus.ended
    if (pc.onAir === liveSessionNo) pc.onAir = undefined
    if ((session.aiDeviceName ?? aiServer.name) === aiServer.name)
      aiServer.isLive = [world.devices.pc, world.devices.otherPc].some(({ onAir }) => onAir)
    return c.json({ code: done })
  })

  const at = (id: number) => pc.layers.findIndex((layer) => layer.id === id)
  const layersChanged = () => tellLivePhones(world, { editorLayers: pc.layers })

  app.post('/init_layer', async (c) => {
    pc.layers = (await c.req.json<{ layers?: LiveLayer[] }>()).layers ?? []
    pc.mirrored.clear()
    layersChanged()
    return c.json({ code: done })
  })
  app.post('/add_layer', async (c) => {
    pc.layers.push(await c.req.json<LiveLayer>())
    layersChanged()
    return c.json({ code: done })
  })
  app.post('/layer_transform', async (c) => {
    const layer = await c.req.json<LiveLayer>()
    const index = at(layer.id)
    if (index < 0) return c.json(UNKNOWN_LAYER)
    pc.layers[index] = layer
    layersChanged()
    return c.json({ code: done })
  })

  /** A call that names a layer, and what it does with the one at this place. */
  const withLayer = (path: string, change: (index: number, type: number) => object | void) =>
    app.post(path, async (c) => {
      const { id, type = 0 } = await c.req.json<{ id: number; type?: number }>()
      const index = at(id)
      if (index < 0) return c.json(UNKNOWN_LAYER)
      const data = change(index, type)
      layersChanged()
      return c.json({ code: done, data })
    })
  const move = (from: number, to: number) => {
    if (pc.layers[to]) pc.layers.splice(to, 0, ...pc.layers.splice(from, 1))
  }
  withLayer('/remove_layer', (index) => void pc.layers.splice(index, 1))
  withLayer('/layer_move_up', (index) => move(index, index + 1))
  withLayer('/layer_move_down', (index) => move(index, index - 1))
  withLayer('/layer_mirror', (index) => {
    const id = pc.layers[index]!.id
    if (!pc.mirrored.delete(id)) pc.mirrored.add(id)
  })
  withLayer('/layer_align', (index, type) => aligned(pc.layers[index]!, type))

  app.post('/set_bg_music', async (c) => {
    const { url } = await c.req.json<{ url: string }>()
    pc.music = url
    tellLivePhones(world, { currBgMusicObj: { name: url.split('/').pop() ?? '', url, isPlay: true } })
    return c.json({ code: done })
  })

  return app
}

/** Listed, but switched off. */
const SILENT = [{ name: 'AILiveServer_Attic', ip: 'attic.invalid', port: 8010, rtmpPort: 1935 }]

const UNKNOWN_LAYER = { code: refused, data: '图层不存在' }

/** 1: top, 2: centre, 3: middle, 4: bottom, 5: right, 6: left. What the choice doesn't move is missing. */
function aligned({ aiEditor }: LiveLayer, type: number) {
  if (!aiEditor) return
  const right = Number(aiEditor.canvasWidth) - Number(aiEditor.positionWidth)
  const bottom = Number(aiEditor.canvasHeight) - Number(aiEditor.positionHeight)
  const tops: Record<number, number> = { 1: 0, 3: bottom / 2, 4: bottom }
  const lefts: Record<number, number> = { 2: right / 2, 5: right, 6: 0 }
  return { positionTop: tops[type], positionLeft: lefts[type] }
}
