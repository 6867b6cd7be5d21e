import type { ListedServer, PcPairingCode } from '@/types/liveDevice'

// What scanned codes and lists of servers say of a device becomes the address that recordings and commands go to, and
// anybody can draw a code: only a plain host and a port of this range are taken, never a path or another site's name.

const PLAIN_HOST = /^[a-z\d_]([a-z\d._-]*[a-z\d_])?$/i

export const isPlainHost = (host: unknown): host is string =>
  typeof host === 'string' && PLAIN_HOST.test(host)

/** The port as a number, 0 where none was given, nothing where it can't be one. */
function readPort(port: unknown): number | undefined {
  if (port === undefined || port === null || port === '') return 0
  const number = Number(port)
  return Number.isInteger(number) && number >= 0 && number <= 65535 ? number : undefined
}

/** The fields of a code of the PC live suite; nothing where its text is none or leads elsewhere. */
export function readPcCode(text: string): PcPairingCode | undefined {
  const code = fieldsOf<PcPairingCode>(text)
  const hosts = [code.ipAddr, code.ip].filter(Boolean)
  const ports = [code.port, code.pcPort].map(readPort)
  if (!hosts.length || !hosts.every(isPlainHost) || ports.includes(undefined)) return undefined
  return { ...code, port: ports[0], pcPort: ports[1] }
}

/** The address in the code of an AI live server on the local network. */
export function readServerCode(text: string): string | undefined {
  const { aiDeviceIp } = fieldsOf<{ aiDeviceIp?: unknown }>(text)
  return isPlainHost(aiDeviceIp) ? aiDeviceIp : undefined
}

/** Those that can be reached, with their ports as numbers. */
export const reachableServers = (servers: ListedServer[]): ListedServer[] =>
  servers.flatMap((server) => {
    const [port, rtmpPort] = [server.port, server.rtmpPort].map(readPort)
    const isReachable = isPlainHost(server.ip) && port !== undefined && rtmpPort !== undefined
    return isReachable ? [{ ...server, port, rtmpPort }] : []
  })

function fieldsOf<T extends object>(text: string): Partial<T> {
  try {
    const value: unknown = JSON.parse(text)
    return typeof value === 'object' && value ? value : {}
  } catch {
    return {} // any other code of the world: it has no fields
  }
}
