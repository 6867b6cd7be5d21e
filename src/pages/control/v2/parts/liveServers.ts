import { reactive } from 'vue'
import { reachableServers } from '@/common/js/deviceCodes'
import type { Failure } from '@/common/js/loaded'
import { useTimers } from '@/common/js/timers'
import { getDeviceUrl } from '@/common/js/util/live'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { getLiveBindDevice } from '@/config/session'
import { onHide, onShow } from '@/platform/pages'
import type { DeviceReply, ListedServer, LiveFindDevice } from '@/types/liveDevice'
import { serverOf } from './linking'

/** The PC looks for servers while it is asked. */
const MOST_QUESTIONS = 5
/** Between two servers that appear. */
const PAUSE = 500

/**
 * The AI live servers that the scanned PC knows, one after the other, among those that the member has used before. It looks
 * for them each time the page is shown.
 */
export function useLiveServers() {
  const timers = useTimers()
  const found = reactive({
    servers: [] as LiveFindDevice[],
    isSearching: true,
    failure: undefined as Failure | undefined,
    /** Looks again. */
    search: () => begin(usedBefore ? askForServers : loadAll),
  })
  /** Their names, once they have come. */
  let usedBefore: string[] | undefined
  /** What an earlier search is still told counts no more. */
  let run = 0

  async function begin(steps: (isCurrent: () => boolean) => Promise<Failure | undefined>) {
    const mine = ++run
    found.isSearching = true
    found.failure = undefined
    const failure = await steps(() => mine === run)
    if (mine !== run) return
    found.failure = failure
    found.isSearching = false
  }

  async function loadAll(isCurrent: () => boolean) {
    const reply = await SERVICE.POSTREQUEST<string[]>(
      API.live.control.historyDevice,
      {},
      { showLoading: false, isChange: false },
    )
    if (!isCurrent()) return
    if (!reply) return 'lost'
    if (reply.code === 0) usedBefore = reply.data ?? []
    return askForServers(isCurrent)
  }

  async function askForServers(isCurrent: () => boolean): Promise<Failure | undefined> {
    const address = getDeviceUrl(getLiveBindDevice()) + API.live.device.pcServerList
    for (let asked = 0; asked < MOST_QUESTIONS; asked++) {
      const reply = await SERVICE.POSTREQUESTDEVICE<DeviceReply<{ servers?: ListedServer[] }>>(address)
      if (!isCurrent()) return
      if (!reply) return 'lost'
      if (reply.code !== 0) return 'refused'
      const servers = reply.data?.servers ?? []
      if (servers.length) return show(reachableServers(servers).map(serverOf))
    }
  }

  function show(servers: LiveFindDevice[]): undefined {
    timers.stop()
    found.servers = (usedBefore ?? []).map((deviceName) => ({ deviceName, online: false }))
    const merge = () => {
      const server = servers.shift()
      if (!server) return timers.stop()
      const at = found.servers.findIndex(({ deviceName }) => deviceName === server.deviceName)
      found.servers.splice(at < 0 ? found.servers.length : at, 1, server)
    }
    timers.every(PAUSE, merge)
    merge()
  }

  onShow(() => begin(loadAll))
  onHide(() => {
    run += 1
    timers.stop()
  })
  return found
}
