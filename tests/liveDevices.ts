import { within } from '@testing-library/dom'
import userEvent from '@testing-library/user-event'
import { setLiveBindDevice, setLiveFindDevice } from '@/config/session'
import { boundDevices, pcCode, serverCode } from '../dev-server/devices/state'
import { see } from './app'
import { server } from './server'

/** This phone has bound a simulated PC live suite, the first unless told, and chosen the AI live server. */
export function bindLiveDevices(suite = pc()): void {
  const bound = boundDevices({ ...server.world.devices, pc: suite })
  setLiveBindDevice(bound.pc)
  setLiveFindDevice(bound.aiServer)
}

/** What the machines remember. */
export const pc = () => server.world.devices.pc
export const otherPc = () => server.world.devices.otherPc
export const aiServer = () => server.world.devices.aiServer

/** The texts of the codes that they show. */
export const pcCodeText = () => JSON.stringify(pcCode(server.world.devices))
export const serverCodeText = () => JSON.stringify(serverCode(server.world.devices))

/** Takes the AI live server of this name from the page that offers them. */
export async function connectServer(name: string): Promise<void> {
  const row = (await see(name)).closest<HTMLElement>('.row')!
  await userEvent.click(within(row).getByText('连接'))
}
