import type { Plugin } from 'vite'
import { restartLives } from '../dev-server/devices/restart'
import { boundDevices } from '../dev-server/devices/state'
import type { World } from '../dev-server/world'
import { LIVES, STORAGE } from '../src/config/storage'
import { LiveStatus } from '../src/types/live'

/** Opened in place of the site, it first binds the simulated live devices to this browser and has them begin anew. */
export const BOUND = 'with-devices/'

export function bindsDevices(world: World): Plugin {
  const { pc, aiServer } = boundDevices(world.devices)
  const other = boundDevices({ ...world.devices, pc: world.devices.otherPc })
  const onAir = world.members
    .flatMap(({ liveSessions }) => liveSessions)
    .filter(({ liveStatus }) => liveStatus === LiveStatus.live)
  const stored = {
    [STORAGE.liveBindDevice]: pc,
    [STORAGE.liveFindDevice]: aiServer,
    [LIVES]: Object.fromEntries(onAir.map(({ liveSessionNo }) => [liveSessionNo, { pc: other.pc }])),
  }
  const page = `<!doctype html><script>
    const stored = ${JSON.stringify(stored)}
    for (const key in stored) localStorage.setItem(key, JSON.stringify(stored[key]))
    location.replace('/' + location.hash)
  </script>`
  return {
    name: 'bound-devices',
    configureServer({ middlewares }) {
      middlewares.use(`/${BOUND}`, (_, response) => {
        restartLives(world)
        response.setHeader('content-type', 'text/html')
        response.end(page)
      })
    },
  }
}
