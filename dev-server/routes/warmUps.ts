import type { Hono } from 'hono'
import type { MemberTaskProcess, StartedTask, TaskConfig, TaskReport, TaskStart } from '../../src/types/home'
import { ok, Refusal } from '../reply'
import { products } from '../seed/products'
import { signedIn, type World } from '../world'

const config: TaskConfig = { searchTime: 1, searchDays: 7, activeRecommendDays: 5 }
const NOTHING_DUE = 1

export function warmUpRoutes(app: Hono, world: World): void {
  /** The account of each run, by the run's id. */
  const runs = new Map<number, MemberTaskProcess>()
  const phoneOf = (accountId: number | string) => `phone-${accountId}`

  app.get('/member/raise/getTaskConfig', (c) => ok(c, config))
  app.get('/member/raise/getMemberTaskProcessInfo', (c) => ok(c, signedIn(c, world).warmUps))
  app.get('/member/raise/getCloudPhoneId', (c) => ok(c, phoneOf(c.req.query('shortVideoAccountId') ?? '')))

  /** The first attempt reserves the phone, the one that names it finds it ready. */
  app.post('/member/raise/saveMemberTask', async (c) => {
    const { warmUps } = signedIn(c, world)
    const { shortVideoAccountId, cloudPhoneId } = await c.req.json<TaskStart>()
    const account = warmUps.find((row) => row.shortVideoAccountId === shortVideoAccountId)
    if (!account) throw new Refusal('账号不存在', 'There is no such account')
    const started: StartedTask = { cloudPhoneId: phoneOf(shortVideoAccountId) }
    if (cloudPhoneId === started.cloudPhoneId) {
      started.id = 7001 + runs.size
      started.url = `${world.base}/media/cloud-phone.html`
      runs.set(started.id, account)
    }
    return ok(c, started)
  })

  app.post('/member/raise/updateMemberTask', async (c) => {
    const { id, status } = await c.req.json<TaskReport>()
    const account = id && runs.get(id)
    if (account && status === 2 && account.status !== NOTHING_DUE) {
      if (account.status === 3) account.activeRecommendDays = (account.activeRecommendDays ?? 0) + 1
      else account.searchDays = (account.searchDays ?? 0) + 1
      account.status = NOTHING_DUE
    }
    return ok(c)
  })

  /** What one would search for to find these titles. */
  app.post('/member/raise/getParticipleInfo', async (c) => {
    const { contexts } = await c.req.json<{ contexts: string[] }>()
    const keywords = contexts.map((title) => {
      const product = products.find((p) => [p.title.zh, p.title.en].includes(title))
      return product?.name.replace(/-/g, ' ') ?? title
    })
    return ok(c, keywords)
  })
}
