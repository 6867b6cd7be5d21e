import type { Plugin } from 'vite'
import type { Devices } from '../dev-server/devices/state'
import { boundDevices } from '../dev-server/devices/state'
import { STORAGE } from '../src/config/storage'

/** Opened in place of the site, it binds the simulated live devices to this browser first. */
export const BOUND = 'with-devices/'

export function bindsDevices(devices: Devices): Plugin {
  const { pc, aiServer } = boundDevices(devices)
  const stored = { [STORAGE.liveBindDevice]: pc, [STORAGE.liveFindDevice]: aiServer }
  const page = `<!doctype html><script>
    const stored = ${JSON.stringify(stored)}
    for (const key in stored) localStorage.setItem(key, JSON.stringify(stored[key]))
    location.replace('/' + location.hash)
  </script>`
  return {
    name: 'bound-devices',
    configureServer({ middlewares }) {
      middlewares.use(`/${BOUND}`, (_, response) => {
        response.setHeader('content-type', 'text/html')
        response.end(page)
      })
    },
  }
}
