import type { LiveSession } from '../src/types/live'
import { streamsOf } from './devices/state'
import { Refusal } from './reply'
import { listed } from './routes/accounts'
import { languageOf } from './seed/languages'
import type { DevLiveSession } from './seed/liveSessions'
import type { DevMember } from './seed/members'
import { inLanguageOf, type Text } from './seed/text'
import type { World } from './world'

/** What a published session hands to the AI live server for each of its texts. */
export interface ProgramRound {
  liveSessionNo: string
  turnNo: number
  textId: number
  text: string
  voice: string | null
  productId: string | number | null
}

/** The session with this number, whoever it belongs to. */
export const findLiveSession = (world: World, liveSessionNo: string): DevLiveSession | undefined =>
  world.members.flatMap(({ liveSessions }) => liveSessions).find((one) => one.liveSessionNo === liveSessionNo)

export function ownLiveSession({ liveSessions }: DevMember, liveSessionNo: string): DevLiveSession {
  const session = liveSessions.find((one) => one.liveSessionNo === liveSessionNo)
  if (!session) throw new Refusal('场次不存在', 'There is no such session')
  return session
}

/** As the app gets it. */
export function liveSessionFor(member: DevMember, session: DevLiveSession, world: World): LiveSession {
  const { accounts, ...rest } = session
  const record = JSON.parse(JSON.stringify(rest), (_, value: unknown) =>
    isText(value) ? inLanguageOf(member, value) : value,
  ) as LiveSession
  record.shortVideoAccountList = accounts.flatMap(({ shortVideoAccountId, languageId }) => {
    const account = member.accounts.find(({ id }) => id === shortVideoAccountId)
    const language = languageOf(languageId)
    if (!account) return []
    return {
      ...listed(account, member, world),
      sessionLanguageId: languageId,
      sessionLanguageName: language && inLanguageOf(member, language.name),
    }
  })
  const { aiServer } = world.devices
  const aiDeviceName = record.aiDeviceId === aiServer.id ? aiServer.name : undefined
  return { aiDeviceName, ...streamsOf(aiServer), ...record }
}

const isText = (value: unknown): value is Text =>
  typeof value === 'object' && value !== null && 'zh' in value && 'en' in value

export const programOf = ({ liveSessionNo, sceneList = [] }: LiveSession): ProgramRound[] =>
  sceneList.flatMap(({ sceneTextList = [], liveTimbreId, productId }) =>
    sceneTextList.map(({ id = 0, turnNo = 0, realText = '', translateText }) => ({
      liveSessionNo,
      turnNo,
      textId: id,
      text: translateText || realText,
      voice: liveTimbreId ?? null,
      productId: productId ?? null,
    })),
  )
