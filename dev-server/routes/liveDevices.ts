/*
 * Answers what control devices and live phones ask about the machines of a live: known servers,
 * whether a device is free or on air, and how far a phone has come. A phone asks for its status
 * again and again, and world.pairings counts the askings and keeps its token and session. The
 * count alone moves the phone through the steps, until exitLive removes the pairing.
 */
import type { Context, Hono } from 'hono'
import type { BoundPc, BoundPcV1, LiveFindDevice, LivePhoneStatus } from '../../src/types/liveDevice'
import { LiveStatus } from '../../src/types/live'
import { boundDevices, broadcasterOf } from '../devices/state'
import { ok, Refusal } from '../reply'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'
import { signIn } from './session'

/** The asking of a live phone at which its member is known, a control phone has joined it, and its live may start. */
const KNOWN_AT = 3
const JOINED_AT = 4
const STARTS_AT = 7

const PREPARING = { zh: 'AI 正在准备节目，请稍候', en: 'The AI is preparing the program, please wait' }

/** What the server knows of the machines of a live. */
export function liveDeviceRoutes(app: Hono, world: World): void {
  app.post('/live/control/history/device', (c) => ok(c, signedIn(c, world).liveServers))

  app.post('/live/control/bindLiveDevice', async (c) => {
    const { liveServers } = signedIn(c, world)
    const body = await c.req.json<BoundPcV1 | { aiDeviceInfo: LiveFindDevice; liveDeviceInfo: BoundPc }>()
    // The two forms of the body are told apart by liveIpAddr, which only the first one has.
    const isFirst = 'liveIpAddr' in body
    const pcId = isFirst ? body.liveDeviceId : body.liveDeviceInfo.deviceId
    const name = isFirst ? body.aiDeviceName : body.aiDeviceInfo.deviceName
    if (!pcId) throw new Refusal('设备信息不完整', 'Something is missing about the devices')
    // New names go to the front, and a known one keeps its place. A missing name is no error.
    if (name && !liveServers.includes(name)) liveServers.unshift(name)
    return ok(c)
  })

  app.get('/member/liveDevice/aiDevice/isFree/:deviceId', (c) => {
    signedIn(c, world)
    const { aiServer } = world.devices
    // Only the AI server that is live counts as taken; any other id is free.
    return ok(c, !(aiServer.isLive && aiServer.id === c.req.param('deviceId')))
  })

  app.get('/member/liveDevice/liveStatus/:deviceId', (c) => {
    signedIn(c, world)
    const deviceId = c.req.param('deviceId')
    // Sessions of all members are searched, since the device may be in use by somebody else.
    const onAir = world.members
      .flatMap(({ liveSessions }) => liveSessions)
      .filter(({ liveStatus }) => liveStatus === LiveStatus.live)
      .map((session) => broadcasterOf(world.devices, session))
    return ok(c, onAir.includes(deviceId))
  })

  app.post('/member/liveDevice/syncNetworkStatus', (c) => ok(c))

  /** Asked by a live phone, which has no member before a control phone joins it. Here one does by itself. */
  app.get('/member/liveDevice/status/:deviceId', (c) => {
    const deviceId = c.req.param('deviceId')
    // The sign-in happens only on the first asking, because ?? skips it once a pairing exists.
    const pairing = world.pairings.get(deviceId) ?? { asks: 0, token: signIn(world, ownerOf(c, world)).token }
    world.pairings.set(deviceId, pairing)
    // Askings 1 and 2 get an empty reply. The third brings the token and member, the fourth sets
    // joinControl to '1', and from the seventh on the live may start if there is a session.
    if (++pairing.asks < KNOWN_AT) return ok(c)
    const member = world.members.find(({ id }) => id === world.sessions.get(pairing.token))!
    // The session the phone already has is kept until it has ended. Only then, or at first, is a
    // waiting one taken.
    const session =
      member.liveSessions.find(
        ({ liveSessionNo, liveStatus }) =>
          liveSessionNo === pairing.liveSessionNo && liveStatus !== LiveStatus.ended,
      ) ?? member.liveSessions.find(({ liveStatus }) => liveStatus === LiveStatus.waiting)
    // Remembered so that the phone keeps its session when that goes live and is no longer among
    // the waiting ones.
    pairing.liveSessionNo = session?.liveSessionNo
    const { ip, webPort, rtmpPort } = boundDevices(world.devices).aiServer
    const enableStartLive = !!session && pairing.asks >= STARTS_AT
    const status: LivePhoneStatus = {
      token: pairing.token,
      joinControl: pairing.asks >= JOINED_AT ? '1' : '0',
      avatar: member.detail.avatar,
      memberId: member.id,
      liveSessionNo: session?.liveSessionNo,
      bgType: session?.bgType,
      ip,
      webPort,
      rtmpPort,
      enableStartLive,
      disableStartReason: enableStartLive ? undefined : inLanguageOf(member, PREPARING),
    }
    return ok(c, status)
  })
  app.post('/member/liveDevice/exitLive', async (c) => {
    // The next asking of this phone makes a new pairing and counts from 1 again.
    world.pairings.delete((await c.req.json<{ deviceId: string }>()).deviceId)
    return ok(c)
  })
}

/**
 * A phone without an authorization header is given to the first member.
 */
const ownerOf = (c: Context, world: World) =>
  c.req.header('authorization') ? signedIn(c, world) : world.members[0]!
