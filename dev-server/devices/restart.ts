import { createWorld, type World } from '../world'

/** The live devices and the lives of the demo members are again as they were at the start. */
export function restartLives(world: World): void {
  const { base, say, pace, devices, members, pairings } = world
  const deviceAddresses = {
    pc: devices.pc.address,
    otherPc: devices.otherPc.address,
    aiServer: devices.aiServer.address,
  }
  const fresh = createWorld({ base, say, pace, deviceAddresses })
  renew(devices.pc, fresh.devices.pc)
  renew(devices.otherPc, fresh.devices.otherPc)
  renew(devices.aiServer, fresh.devices.aiServer)
  pairings.clear()
  for (const { id, liveSessions, liveServers } of fresh.members) {
    const member = members.find((one) => one.id === id)
    if (member) Object.assign(member, { liveSessions, liveServers })
  }
}

/** What answers for a device holds on to its record. */
function renew<Device extends object>(old: Device, fresh: Device): void {
  for (const key of Object.keys(old)) Reflect.deleteProperty(old, key)
  Object.assign(old, fresh)
}
