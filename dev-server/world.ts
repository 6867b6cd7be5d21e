import type { Context } from 'hono'
import { createDevices, type DeviceAddresses, type Devices } from './devices/state'
import type { Fault } from './faults'
import type { Pairing } from './livePhones'
import type { DevCode } from './routes/codes'
import type { DevOrder } from './orders'
import type { DevUpload } from './routes/uploads'
import { demoActivities, type DevActivity } from './seed/activities'
import { publishedSessions } from './seed/liveSessions'
import { demoMember, englishMember, type DevMember } from './seed/members'
import type { Peer } from './socketRoutes'

/** Everything the server remembers; a new one for every start and every test. */
export interface World {
  /** The address under which the app reaches this server, for links to its own media. */
  base: string
  members: DevMember[]
  /** Token to member id. */
  sessions: Map<string, string>
  /** Codes sent and not used yet. */
  codes: DevCode[]
  orders: DevOrder[]
  /** Those of the square, in which members of other servers take part too. */
  activities: DevActivity[]
  /** Stored files by their key; a signed one waits for its content. */
  uploads: Map<string, DevUpload>
  /** The machines on the local network with which members go live. */
  devices: Devices
  /** Live phones by their device ids, and those that listen. */
  pairings: Map<string, Pairing>
  livePhones: Set<Peer>
  /** A number that nothing else has. */
  newId: () => number
  /** Answers that were asked for in place of the usual ones. */
  faults: Fault[]
  /** Tells the person who runs the server, such as a code that a phone would receive. */
  say: (line: string) => void
  /** Milliseconds from one piece of a written text to the next. */
  pace: number
}

export type Setting = Pick<World, 'base' | 'say' | 'pace'> & { deviceAddresses: DeviceAddresses }

export function createWorld({ base, say, pace, deviceAddresses }: Setting): World {
  let lastId = 1001
  const members = [demoMember(base), englishMember(base)]
  return {
    base,
    say,
    pace,
    members,
    sessions: new Map(),
    codes: [],
    orders: [],
    activities: demoActivities(),
    uploads: new Map(),
    devices: createDevices(
      deviceAddresses,
      members.flatMap(({ id }) => publishedSessions(id)),
    ),
    pairings: new Map(),
    livePhones: new Set(),
    newId: () => ++lastId,
    faults: [],
  }
}

/** Thrown where a request needs a session and has none; answered as a lost session. */
export class SessionLost extends Error {}

export function signedIn(c: Context, world: World): DevMember {
  const id = world.sessions.get(c.req.header('authorization') ?? '')
  const member = world.members.find((m) => m.id === id)
  if (!member) throw new SessionLost()
  member.phoneLanguage = c.req.header('accept-language')
  return member
}

/** By user name, phone number or e-mail address. */
export function findMember(world: World, name: string): DevMember | undefined {
  return world.members.find((m) => name && [m.userName, m.detail.phonenumber, m.detail.email].includes(name))
}
