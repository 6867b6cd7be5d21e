import type { DeliveryAddress } from '../../src/types/area'
import type { MemberTaskProcess } from '../../src/types/home'
import type { InviteMember } from '../../src/types/invite'
import type { EditorLayer } from '../../src/types/layer'
import type { BankAccount } from '../../src/types/wallet'
import { demoAccounts, type DevAccount } from './accounts'
import { demoCards } from './cards'
import { demoFigures, type DevOwnFigure } from './figures'
import { demoInvited } from './invitations'
import { demoLedger, type Booking } from './ledger'
import { demoLiveSessions, type DevLiveSession } from './liveSessions'
import { demoMaterials, type DevMaterial } from './materials'
import { demoLearningTasks, type DevLearningTask } from './learningTasks'
import { demoMessages, type DevMessage } from './messages'
import { demoMixCutTasks, type DevMixCutTask } from './mixCutTasks'
import { demoPictures, type DevPicture } from './pictures'
import { demoReleases, type DevRelease } from './releases'
import { demoSales, demoSamples, type DevSale } from './sales'
import { demoVoices, type DevOwnVoice } from './voices'
import { demoVideos, type DevVideo } from './videos'
import { demoWarmUps } from './warmUps'

/** What a member collects while working with the app. */
export interface Holdings {
  /** On social platforms. */
  accounts: DevAccount[]
  /** The ids of the products taken into the own selection. */
  selection: Set<number>
  /** The ids of the sellers with whom the member has signed a contract. */
  contracts: Set<number>
  /** The ids of those whose products the hall shows, joined by ",". */
  chosenDealers?: string
  releases: DevRelease[]
  /** What buyers have ordered through the member, and the samples that the member has bought; the newest first. */
  sales: DevSale[]
  samples: DevSale[]
  /** The app knows the first one only. */
  addresses: DeliveryAddress[]
  /** What has changed the balances besides the commission of `sales`. */
  ledger: Booking[]
  cards: BankAccount[]
  invited: InviteMember[]
  /** What it takes to publish by hand is not shown after the videos of a task have been sent. */
  skipsInformation?: boolean
  messages: DevMessage[]
  warmUps: MemberTaskProcess[]
  /** These and the next two have the newest first. */
  materials: DevMaterial[]
  figures: DevOwnFigure[]
  voices: DevOwnVoice[]
  /** The ids of the voices used lately, own ones among them, the latest first. */
  usedVoices: number[]
  videos: DevVideo[]
  /** Of each canvas by "business type/id", the lowest first. */
  layers: Map<string, EditorLayer[]>
  mixCutTasks: DevMixCutTask[]
  learningTasks: DevLearningTask[]
  pictures: DevPicture[]
  liveSessions: DevLiveSession[]
  /** The names of the AI live servers with which the member has gone live, the latest first. */
  liveServers: string[]
  /** The pictures for the frames of a video that were asked for last. */
  framePictures?: DevFramePictures
}

export interface DevFramePictures {
  prompt: string
  begun: number
}

export const noHoldings = (): Holdings => ({
  accounts: [],
  selection: new Set(),
  contracts: new Set(),
  releases: [],
  sales: [],
  samples: [],
  addresses: [],
  ledger: [],
  cards: [],
  invited: [],
  messages: [],
  warmUps: [],
  materials: [],
  figures: [],
  voices: [],
  usedVoices: [],
  videos: [],
  layers: new Map(),
  mixCutTasks: [],
  learningTasks: [],
  pictures: [],
  liveSessions: [],
  liveServers: [],
})

export const demoHoldings = (
  base: string,
  memberId: string,
  releases = demoReleases(),
  sales = demoSales(releases),
): Holdings => ({
  accounts: demoAccounts(),
  selection: new Set([5002, 5003, 5004, 5006, 5007, 5008, 5011, 5013, 5016, 5017, 5020, 5022, 5028]),
  contracts: new Set([201, 204]),
  releases,
  sales,
  samples: demoSamples(),
  addresses: [],
  ledger: demoLedger(sales),
  cards: demoCards(),
  invited: demoInvited(base),
  messages: demoMessages(),
  warmUps: demoWarmUps(),
  materials: demoMaterials(base),
  figures: demoFigures(base),
  voices: demoVoices(base),
  usedVoices: [505, 591, 502],
  videos: demoVideos(base),
  layers: new Map(),
  mixCutTasks: demoMixCutTasks(base, releases),
  learningTasks: demoLearningTasks(base),
  pictures: demoPictures(base),
  liveSessions: demoLiveSessions(base, memberId),
  liveServers: ['AILiveServer_Studio', 'AILiveServer_Basement'],
})
