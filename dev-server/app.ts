import { serveStatic } from '@hono/node-server/serve-static'
import { Hono } from 'hono'
import { cors } from 'hono/cors'
import { deviceServers } from './devices'
import { codesPage } from './devices/codesPage'
import { answerFaults, type FaultKind } from './faults'
import { ok, refuse, Refusal } from './reply'
import { addressRoutes } from './routes/addresses'
import { aiTextRoutes } from './routes/aiTexts'
import { accountRoutes } from './routes/accounts'
import { authorizationRoutes } from './routes/authorizations'
import { aigcRoutes } from './routes/aigc'
import { areaRoutes } from './routes/areas'
import { activityRoutes } from './routes/activities'
import { cardRoutes } from './routes/cards'
import { categoryRoutes } from './routes/categories'
import { codeRoutes } from './routes/codes'
import { creationRoutes } from './routes/creation'
import { dealerRoutes } from './routes/dealers'
import { decorationRoutes } from './routes/decorations'
import { documentRoutes } from './routes/documents'
import { figureRoutes } from './routes/figures'
import { framePictureRoutes } from './routes/framePictures'
import { generationRoutes } from './routes/generation'
import { homeRoutes } from './routes/home'
import { invitationRoutes } from './routes/invitations'
import { languageRoutes } from './routes/languages'
import { learningPublishingRoutes } from './routes/learningPublishing'
import { learningShotRoutes } from './routes/learningShots'
import { learningSourceRoutes } from './routes/learningSources'
import { learningSummaryRoutes } from './routes/learningSummary'
import { learningTaskRoutes } from './routes/learningTasks'
import { liveDeviceRoutes } from './routes/liveDevices'
import { liveSceneRoutes } from './routes/liveScenes'
import { liveSessionRoutes } from './routes/liveSessions'
import { liveThemeRoutes } from './routes/liveThemes'
import { marketingRoutes } from './routes/marketing'
import { materialRoutes } from './routes/materials'
import { matrixAccountRoutes } from './routes/matrixAccounts'
import { matrixTaskRoutes } from './routes/matrixTasks'
import { matrixVideoRoutes } from './routes/matrixVideos'
import { messageRoutes } from './routes/messages'
import { mixCutPublishingRoutes } from './routes/mixCutPublishing'
import { mixCutShotRoutes } from './routes/mixCutShots'
import { mixCutTaskRoutes } from './routes/mixCutTasks'
import { mixCutSummaryRoutes } from './routes/mixCutSummary'
import { orderRoutes } from './routes/orders'
import { paymentRoutes } from './routes/payments'
import { performanceRoutes } from './routes/performance'
import { pictureRoutes } from './routes/pictures'
import { productDetailRoutes } from './routes/productDetails'
import { prizeRoutes } from './routes/prizes'
import { productRoutes } from './routes/products'
import { profileRoutes } from './routes/profile'
import { providerRoutes } from './routes/providers'
import { publicationRoutes } from './routes/publications'
import { publishInformationRoutes } from './routes/publishInformation'
import { releaseRoutes } from './routes/releases'
import { saleRoutes } from './routes/sales'
import { saleVideoRoutes } from './routes/saleVideos'
import { sampleRoutes } from './routes/samples'
import { sessionRoutes } from './routes/session'
import { shopRoutes } from './routes/shop'
import { stickerRoutes } from './routes/stickers'
import { uploadRoutes } from './routes/uploads'
import { verifyRoutes } from './routes/verify'
import { voiceRoutes } from './routes/voices'
import { videoRoutes } from './routes/videos'
import { walletRoutes } from './routes/wallet'
import { warmUpRoutes } from './routes/warmUps'
import { answerSocket, type Peer } from './socketRoutes'
import { createWorld, SessionLost, type Setting } from './world'

/**
 * The API server for development and tests. `fetch` answers in-process; scripts/start.ts gives it a port.
 * Every start begins with the same seeded data and forgets all changes at its end.
 */
export function createServer({
  base = 'http://api.test',
  say = () => {},
  pace = 1,
  deviceAddresses = {
    pc: 'http://pc.test:5000',
    otherPc: 'http://other-pc.test:5000',
    aiServer: 'http://ai.test:8010',
  },
}: Partial<Setting> = {}) {
  const world = createWorld({ base, say, pace, deviceAddresses })
  const devices = deviceServers(world)
  const app = new Hono()
  app.use(cors({ maxAge: 7200 }))

  const failNext = (path: string, as: FaultKind) => void world.faults.push({ path: decodeURI(path), as })
  /** The same from outside, for one call or several: POST {"path": "/wallet/balance", "as": {"code": 500}, "times": 2}. */
  app.post('/dev/fail', async (c) => {
    const { path, as, times = 1 } = await c.req.json<{ path: string; as: FaultKind; times?: number }>()
    for (let time = 0; time < times; time++) failNext(path, as)
    return c.body(null, 204)
  })
  app.use(
    answerFaults(world, {
      refuse: (c, code) =>
        refuse(c, '服务器繁忙，请稍后再试', 'The server is busy, please try again later', code),
      answer: ok,
    }),
  )

  codesPage(app, world)
  sessionRoutes(app, world)
  codeRoutes(app, world)
  invitationRoutes(app, world)
  providerRoutes(app, world)
  profileRoutes(app, world)
  verifyRoutes(app, world)
  uploadRoutes(app, world)
  shopRoutes(app, world)
  orderRoutes(app, world)
  marketingRoutes(app, world)
  walletRoutes(app, world)
  paymentRoutes(app, world)
  cardRoutes(app, world)
  documentRoutes(app)
  homeRoutes(app, world)
  productRoutes(app, world)
  productDetailRoutes(app, world)
  dealerRoutes(app, world)
  saleVideoRoutes(app, world)
  saleRoutes(app, world)
  performanceRoutes(app, world)
  sampleRoutes(app, world)
  areaRoutes(app)
  activityRoutes(app, world)
  prizeRoutes(app, world)
  addressRoutes(app, world)
  releaseRoutes(app, world)
  publishInformationRoutes(app, world)
  publicationRoutes(app, world)
  messageRoutes(app, world)
  warmUpRoutes(app, world)
  categoryRoutes(app, world)
  figureRoutes(app, world)
  voiceRoutes(app, world)
  languageRoutes(app, world)
  aiTextRoutes(app, world)
  decorationRoutes(app, world)
  stickerRoutes(app, world)
  materialRoutes(app, world)
  creationRoutes(app, world)
  // Before the videos, whose calls also serve pictures.
  pictureRoutes(app, world)
  videoRoutes(app, world)
  aigcRoutes(app, world)
  accountRoutes(app, world)
  authorizationRoutes(app, world)
  generationRoutes(app, world)
  framePictureRoutes(app, world)
  matrixTaskRoutes(app, world)
  matrixAccountRoutes(app, world)
  mixCutTaskRoutes(app, world)
  mixCutShotRoutes(app, world)
  mixCutPublishingRoutes(app, world)
  mixCutSummaryRoutes(app, world)
  matrixVideoRoutes(app, world)
  learningTaskRoutes(app, world)
  learningSourceRoutes(app, world)
  learningShotRoutes(app, world)
  learningPublishingRoutes(app, world)
  learningSummaryRoutes(app, world)
  liveDeviceRoutes(app, world)
  liveSessionRoutes(app, world)
  liveSceneRoutes(app, world)
  liveThemeRoutes(app, world)
  app.use('/media/*', serveStatic({ root: import.meta.dirname }))

  app.onError((error, c) => {
    if (error instanceof SessionLost) return refuse(c, '请重新登录', 'Please sign in again', 401)
    if (error instanceof Refusal) return refuse(c, error.message, error.msgEn)
    say(`${c.req.method} ${c.req.path}: ${error.message}`)
    return refuse(c, '服务器错误', 'Server error')
  })
  app.notFound((c) => {
    say(`${c.req.method} ${c.req.path}: not answered by the development server yet`)
    return refuse(c, '开发服务器暂不支持该接口', 'Not offered by the development server', 404)
  })
  return {
    /** Answers for the live devices too, each at its own host. */
    fetch: async (request: Request): Promise<Response> =>
      (devices.get(new URL(request.url).host) ?? app).fetch(request),
    /** The same for a websocket. */
    connect: (path: string, peer: Peer) => answerSocket(world, path, peer),
    world,
    failNext,
  }
}

export type DevServer = ReturnType<typeof createServer>
