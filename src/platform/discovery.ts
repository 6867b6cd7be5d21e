import { inShell } from './shell'
import { system } from './system'

/** What has announced itself on the local network. */
export interface FoundService {
  name: string
  ip?: string
}

/** Only Android phones look for services. */
export const canDiscover = () => inShell && system().os === 'android'

let newest = 0

/** Tells of each service of a type, such as "_http._tcp.", until the answer is called. */
export function discover(type: string, onFound: (service: FoundService) => void): () => void {
  if (!canDiscover()) return () => {}
  const own = ++newest
  let isOver = false
  const search = import('./serviceFinder').then(async ({ ServiceFinder }) => {
    const listener = await ServiceFinder.addListener('found', (service: FoundService) => {
      if (!isOver) onFound(service)
    })
    if (own === newest) await ServiceFinder.start({ type })
    return async () => {
      await listener.remove()
      if (own === newest) await ServiceFinder.stop()
    }
  })
  return () => {
    isOver = true
    void search.then((stop) => stop())
  }
}
