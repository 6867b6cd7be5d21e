import { beforeEach, describe, expect, it, vi } from 'vitest'
import { API } from '@/config/api'
import { notices } from '@/platform/notice'
import { beSignedIn } from '@tests/app'
import { demo, server, setOffline } from '@tests/server'
import { createDrill } from './drill'

const account = () => demo().warmUps[0]!

/** What the server was sent, by path. */
let sent: { path: string; body: Record<string, unknown> }[]
const bodies = (path: string) => sent.filter((call) => call.path === path).map(({ body }) => body)

/** Lets the time pass, in small steps, until something is so. */
async function until(isSo: () => unknown) {
  for (let step = 0; !isSo(); step++) {
    if (step > 1000) throw new Error(`Never: ${isSo}`)
    await vi.advanceTimersByTimeAsync(100)
    await new Promise(setImmediate)
  }
}

function begin() {
  const timers: ReturnType<typeof setTimeout>[] = []
  const keep = (timer: ReturnType<typeof setTimeout>) => (timers.push(timer), timer)
  const drill = createDrill({
    after: (ms, run) => keep(setTimeout(run, ms)),
    every: (ms, run) => keep(setInterval(run, ms)),
    stop: (timer) => (timer === undefined ? timers : [timer]).forEach(clearTimeout),
  })
  void drill.start(account())
  return drill
}

async function running() {
  const drill = begin()
  await until(() => drill.state === 'running')
  return drill
}

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout', 'setInterval', 'clearInterval', 'Date'] })
  beSignedIn()
  sent = []
  const ask = fetch
  globalThis.fetch = async (input, init) => {
    const request = new Request(input, init)
    const text = await request.clone().text()
    sent.push({
      path: new URL(request.url).pathname,
      body: text ? (JSON.parse(text) as Record<string, unknown>) : {},
    })
    return ask(request)
  }
})

describe('a drill', () => {
  it('asks until it gets a phone, runs its time and counts the day once', async () => {
    const drill = await running()
    expect(bodies(API.home.saveMemberTask)).toMatchObject([
      { aliveTime: 1, cloudPhoneId: null },
      { aliveTime: 1, cloudPhoneId: 'phone-301' },
    ])
    expect(drill.djsTime).toBe(60)
    await vi.advanceTimersByTimeAsync(59_000)
    expect(drill).toMatchObject({ state: 'running', djsTime: 1 })
    await vi.advanceTimersByTimeAsync(1000)
    expect(drill).toMatchObject({ state: 'done', djsTime: 0 })

    expect(await drill.complete()).toBe(true)
    expect(account()).toMatchObject({ searchDays: 3 })
    await drill.leave()
    expect(bodies(API.home.updateMemberTask)).toMatchObject([
      { id: 7001, status: 2, taskLifetime: 1 },
      { id: null, status: 3 },
    ])
  })

  it('gives up after 30 attempts', async () => {
    for (let i = 0; i < 31; i++) server.failNext(API.home.saveMemberTask, { data: {} })
    const drill = begin()
    await until(() => drill.state === 'busy')
    await vi.advanceTimersByTimeAsync(10_000)
    expect(bodies(API.home.saveMemberTask)).toHaveLength(30)
  })

  it.each([
    ['refused', () => server.failNext(API.home.saveMemberTask, { code: 500 })],
    ['lost on the way', () => setOffline(true)],
    [
      'answered with a script',
      () => server.failNext(API.home.saveMemberTask, { data: { url: 'javascript://localhost/%0aalert(1)' } }),
    ],
  ])('tells at once that the server is busy when an attempt is %s', async (_, fail) => {
    const drill = begin()
    await until(() => drill.detailObj)
    fail()
    await until(() => drill.state === 'busy')
    expect(bodies(API.home.saveMemberTask).length).toBeLessThan(3)
  })

  it.each([
    ['refused', () => server.failNext(API.home.getTaskConfig, { code: 500 })],
    ['lost on the way', () => setOffline(true)],
  ])('tells that the server is busy when the length of its run is %s', async (_, fail) => {
    fail()
    const drill = begin()
    await until(() => drill.state === 'busy')
    expect(bodies(API.home.saveMemberTask)).toEqual([])
  })

  it('goes on while the app is left for a moment, and by the clock while its timers sleep', async () => {
    const drill = await running()
    await drill.leaveForNow()
    expect(bodies(API.home.updateMemberTask)).toMatchObject([{ id: 7001, status: 3, taskLifetime: 0 }])
    vi.setSystemTime(Date.now() + 40_000)
    await vi.advanceTimersByTimeAsync(1000)
    expect(drill).toMatchObject({ state: 'running', djsTime: 19 })
  })

  it('stops its countdown when it is left', async () => {
    const drill = await running()
    await vi.advanceTimersByTimeAsync(5000)
    await drill.leave()
    await vi.advanceTimersByTimeAsync(5000)
    expect(drill.djsTime).toBe(55)
  })

  it('can report its completion again when no answer came, and never reports that it ended early', async () => {
    const drill = await running()
    await vi.advanceTimersByTimeAsync(60_000)
    setOffline(true)
    expect(await drill.complete()).toBe(false)
    setOffline(false)
    await drill.leaveForNow()
    expect(bodies(API.home.updateMemberTask).at(-1)).toMatchObject({ id: null, status: 3 })
    expect(await drill.complete()).toBe(true)
    expect(account().searchDays).toBe(3)
  })

  it('leaves without an indicator, and does not keep the member when the server is silent', async () => {
    const drill = await running()
    server.failNext(API.home.updateMemberTask, { code: 0 })
    server.failNext(API.home.updateMemberTask, 'silence')
    const left = vi.fn()
    void drill.endEarly()
    void drill.leave().then(left)
    expect(notices.loading).toBeUndefined()
    await vi.advanceTimersByTimeAsync(2900)
    expect(left).not.toHaveBeenCalled()
    await vi.advanceTimersByTimeAsync(100)
    expect(left).toHaveBeenCalled()
  })
})
