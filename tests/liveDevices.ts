import { setLiveBindDevice, setLiveFindDevice } from '@/config/session'
import { boundDevices, pcCode, serverCode } from '../dev-server/devices/state'
import { server } from './server'

/** This phone has bound the simulated PC live suite and chosen the AI live server. */
export function bindLiveDevices(): void {
  const { pc, aiServer } = boundDevices(server.world.devices)
  setLiveBindDevice(pc)
  setLiveFindDevice(aiServer)
}

/** What the two machines remember. */
export const pc = () => server.world.devices.pc
export const aiServer = () => server.world.devices.aiServer

/** The texts of the codes that they show. */
export const pcCodeText = () => JSON.stringify(pcCode(server.world.devices))
export const serverCodeText = () => JSON.stringify(serverCode(server.world.devices))
