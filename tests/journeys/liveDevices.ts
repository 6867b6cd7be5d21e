import { STORAGE } from '@/config/storage'
import { boundDevices } from '../../dev-server/devices/state'
import { member } from './member'

/** The member's phone was linked with the machines of a live before. */
export async function haveLinked(): Promise<void> {
  const { pc, aiServer } = boundDevices(member.site.api.world.devices)
  const stored = { [STORAGE.liveBindDevice]: pc, [STORAGE.liveFindDevice]: aiServer }
  await member.page.evaluate((values) => {
    for (const [key, value] of Object.entries(values)) localStorage.setItem(key, JSON.stringify(value))
  }, stored)
}
