import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { DeviceReplyCode, MoveOperation, type MoveCommand } from '../../src/types/liveDevice'
import { isToFail } from '../jobs'
import type { ProgramRound } from '../liveSessions'
import { voices } from '../seed/voices'
import type { World } from '../world'
import type { Devices } from './state'

const { done, refused, noProgram, notReady } = DeviceReplyCode

/** Its sounds and pictures come with the address that it has on its own network. */
const INNER = 'http://192.168.77.2:8010'

const BACKGROUNDS = ['studio', 'shop', 'living-room']

/** The machine that makes the live picture of a camera and a program. */
export function aiLiveServer(world: World): Hono {
  const app = new Hono()
  const { aiServer } = world.devices

  app.get('/heartbeat', (c) => c.json({ status: 'alive' }))
  app.get('/device_info', (c) => c.json({ deviceId: aiServer.id }))
  app.get('/live_status', (c) => c.json({ status: aiServer.isLive }))
  app.post('/start', (c) => {
    aiServer.isLive = true
    return c.json({ code: done })
  })
  app.post('/end', (c) => {
    aiServer.isLive = false
    return c.json({ code: done })
  })

  app.post('/program/publish', async (c) => {
    const rounds = await c.req.json<ProgramRound[]>()
    const liveSessionNo = Array.isArray(rounds) && rounds[0]?.liveSessionNo
    if (!liveSessionNo) return c.json({ code: 500, msg: '节目单为空' })
    const isFailed = rounds.some(({ text }) => isToFail(text))
    aiServer.programs.set(liveSessionNo, { asksLeft: aiServer.asksUntilReady, isFailed })
    return c.json({ code: done })
  })
  app.post('/program/ready', async (c) => {
    const { liveSessionNo } = await c.req.json<{ liveSessionNo: string }>()
    const program = aiServer.programs.get(liveSessionNo)
    if (!program) return c.json({ code: noProgram, msg: '没有节目单' })
    if (program.asksLeft-- > 0) return c.json({ code: notReady, msg: 'AI 正在生成节目' })
    return c.json(
      program.isFailed ? { code: 500, msg: '节目生成失败，请修改文案后重新发布' } : { code: done },
    )
  })

  app.get(
    '/audio/originalTextPrompt/:liveSessionNo/:file',
    async (c, next) => {
      const { liveSessionNo, file } = c.req.param()
      const texts = world.members
        .flatMap(({ liveSessions }) => liveSessions)
        .filter((session) => session.liveSessionNo === liveSessionNo)
        .flatMap(({ sceneList = [] }) => sceneList.flatMap(({ sceneTextList = [] }) => sceneTextList))
      const isKnown = texts.some(({ turnNo, id }) => file === `${turnNo}_${id}.wav`)
      return isKnown && aiServer.programs.has(liveSessionNo) ? next() : c.notFound()
    },
    // Each text sounds different.
    media((path) => `voices/${voices[Number(/(\d+)\.wav$/.exec(path)?.[1]) % voices.length]!.media}.mp3`),
  )

  app.post('/move/command', async (c) => {
    const { operation, x = 0, y = 0, value = 1 } = await c.req.json<MoveCommand>()
    const { figure } = aiServer
    const changes: Record<number, Partial<typeof figure>> = {
      [MoveOperation.move]: { x: figure.x + x, y: figure.y + y },
      [MoveOperation.scale]: { scale: figure.scale * (value < 1 ? 1 - value : value) },
      [MoveOperation.reset]: { x: 0, y: 0, scale: 1, isMirrored: false },
      [MoveOperation.mirror]: { isMirrored: !figure.isMirrored },
    }
    if (!changes[operation]) return c.json({ code: refused, msg: '不支持的操作' })
    Object.assign(figure, changes[operation])
    return c.json({ code: done })
  })

  answerForVoices(app, aiServer)
  answerForPictures(app, world.devices)
  return app
}

function answerForVoices(app: Hono, aiServer: Devices['aiServer']): void {
  const system = voices.map(({ name }) => name.en)
  app.get('/voice/recent', (c) => c.json({ voices: aiServer.recentVoices }))
  app.post('/voice/list', async (c) => {
    const { type } = await c.req.json<{ type: 'System' | 'Customize' }>()
    return c.json({ voices: type === 'Customize' ? [...aiServer.clonedVoices.keys()] : system })
  })
  app.post('/voice/play', async (c) => {
    const { name } = await c.req.json<{ name: string }>()
    const voice = voices.find((one) => one.name.en === name)
    if (!voice && !aiServer.clonedVoices.has(name)) return c.json({ code: refused, msg: '音色不存在' })
    return c.json({ code: done, url: `${INNER}/wav/${encodeURIComponent(voice?.media ?? name)}.wav` })
  })
  app.post('/voice/clone', async (c) => {
    const form = await c.req.formData()
    const [name, recording] = [form.get('name'), form.get('voice_file')]
    if (typeof name !== 'string' || !name.trim() || !(recording instanceof File) || !recording.size)
      return c.json({ code: refused, msg: '缺少录音或名称' }, 400)
    aiServer.clonedVoices.set(name, recording)
    return c.json({ code: done })
  })
  app.get(
    '/wav/:file',
    async (c, next) => {
      const recording = aiServer.clonedVoices.get(c.req.param('file').replace(/\.wav$/, ''))
      return recording ? new Response(recording) : next()
    },
    media((path) => `voices/${path.slice('/wav/'.length).replace(/wav$/, 'mp3')}`),
  )
}

function answerForPictures(app: Hono, { pc, otherPc, aiServer }: Devices): void {
  app.post('/update/bg', async (c) => {
    aiServer.virtualBackground = (await c.req.json<{ bgUrl: string }>()).bgUrl
    return c.json({ code: done })
  })
  app.get('/get_src_background', (c) => c.json({ path: aiServer.background }))
  app.post('/snap', (c) => {
    if (!pc.cameraType && !otherPc.cameraType)
      return c.json({ code: refused, data: '未收到摄像头画面，请检查摄像头' })
    const last = BACKGROUNDS.findIndex((name) => aiServer.background?.includes(name))
    aiServer.background = `background/${BACKGROUNDS[(last + 1) % BACKGROUNDS.length]}.webp`
    return c.json({ code: done, bg_url: `${INNER}/${aiServer.background}` })
  })
  app.post('/background', async (c) => {
    const form = await c.req.formData()
    const [program, type, picture] = ['program_id', 'type', 'data'].map((field) => form.get(field))
    if (!program || !type || !(picture instanceof File))
      return c.json({ code: refused, msg: '缺少图片' }, 400)
    const name = `${String(program)}.${String(type)}`
    aiServer.uploads.set(name, picture)
    aiServer.background = `background/${name}`
    return c.json({ code: done })
  })
  app.get(
    '/background/:file',
    async (c, next) => {
      const picture = aiServer.uploads.get(c.req.param('file'))
      return picture ? new Response(picture) : next()
    },
    media((path) => path.replace('/background/', 'backgrounds/')),
  )
}

/** One of the development server's own files. */
const media = (find: (path: string) => string) =>
  serveStatic({ root: `${import.meta.dirname}/../media`, rewriteRequestPath: find })
