import { canDiscover, discover } from '@/platform/discovery'
import { insideServer, outsideServer } from './builtInServers'
import { isPlainHost } from './deviceCodes'
import { v1ServerOf } from './records'
import { useServerSearch, type ServerSearch } from './serverSearch'

/** How AI live servers call themselves in the network. */
const OWN_NAME = 'AILiveServer_'

/** The AI live servers that announce themselves in the phone's network, after those that are offered everywhere. */
export function useNearbyServers(): ServerSearch {
  return useServerSearch(async ({ usedBefore, signal, show, add }) => {
    const builtIn = [...outsideServer(), ...insideServer()]
    if (!canDiscover()) return void show(undefined, builtIn)
    show([...builtIn, ...usedBefore])
    const stop = discover('_http._tcp.', ({ name, ip }) => {
      if (name.includes(OWN_NAME) && isPlainHost(ip)) add({ name, server: v1ServerOf({ name, ip }) })
    })
    await new Promise((resolve) => signal.addEventListener('abort', resolve))
    stop()
  }, 1000)
}
