import type { MemberTaskProcess } from '../../src/types/home'
import { demoMessages, type DevMessage } from './messages'
import { demoReleases, type DevRelease } from './releases'
import { demoWarmUps } from './warmUps'

/** What a member collects while working with the app. */
export interface Holdings {
  /** The ids of the products taken into the own selection. */
  selection: Set<number>
  releases: DevRelease[]
  messages: DevMessage[]
  warmUps: MemberTaskProcess[]
}

export const noHoldings = (): Holdings => ({ selection: new Set(), releases: [], messages: [], warmUps: [] })

export const demoHoldings = (): Holdings => ({
  selection: new Set([5002, 5003, 5004, 5006, 5007, 5008, 5011, 5013, 5016, 5017, 5020, 5022, 5028]),
  releases: demoReleases(),
  messages: demoMessages(),
  warmUps: demoWarmUps(),
})
