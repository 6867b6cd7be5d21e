/*
 * Serves the endpoints with which a member plans, saves, publishes, runs and deletes live
 * sessions. The state is the signed-in member's liveSessions list, whose objects are changed in
 * place, so a later request sees what an earlier one stored. Saving and the older way to begin a
 * session share one lookup that adds an unknown session to the list, while the other writes look
 * for one that is there. What goes back to the pages is built from the stored session by
 * liveSessionFor, not the stored object itself. Scenes pass through a step that fills in ids,
 * order and translations before they are stored.
 */
import type { Hono } from 'hono'
import {
  AnchorType,
  LiveBgType,
  LiveStatus,
  PromptVoiceFlag,
  type LiveScene,
  type LiveSession,
  type SavedLiveSession,
  type SceneText,
  type SessionsOfDay,
} from '../../src/types/live'
import { liveSessionFor, ownLiveSession, programOf } from '../liveSessions'
import { ok, Refusal } from '../reply'
import { translate } from '../seed/aiTexts'
import { languageOf, languages } from '../seed/languages'
import type { DevLiveSession } from '../seed/liveSessions'
import type { DevMember } from '../seed/members'
import { inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'

/** What the older pages send of a session that they begin. */
interface BegunSession extends LiveSession {
  /**
   * Arrives as a number or as text, so it goes through Number before it is compared with account
   * ids.
   */
  shortVideoAccountId: number | string
}

export function liveSessionRoutes(app: Hono, world: World): void {
  app.get('/live/control/session/list', (c) => {
    const member = signedIn(c, world)
    // The Set leaves each day once. Sorting as text gives the order of days because dates are
    // written year first, and the reversal puts the latest day on top.
    const days = [...new Set(member.liveSessions.map(({ date }) => date))].sort().reverse()
    // Within a day the sessions keep the order of member.liveSessions, where new ones are put in
    // front.
    const rows = days.map((date): SessionsOfDay => ({
      date,
      sessionList: member.liveSessions
        .filter((session) => session.date === date)
        .map((session) => liveSessionFor(member, session, world)),
    }))
    return ok(c, rows)
  })

  /** Earlier ones, whose videos an AI anchor can show again. */
  app.get('/live/control/session/listForAI', (c) => {
    const member = signedIn(c, world)
    const ended = member.liveSessions.filter(({ liveStatus }) => liveStatus === LiveStatus.ended)
    return ok(
      c,
      ended.map((session) => liveSessionFor(member, session, world)),
    )
  })

  app.get('/live/control/session/info/:liveSessionNo', (c) => {
    const member = signedIn(c, world)
    return ok(c, liveSessionFor(member, ownLiveSession(member, c.req.param('liveSessionNo')), world))
  })

  app.post('/live/control/session/getDefaultTitle', (c) => {
    // Skips the year and its dash: a time text that begins 2025-03-08 gives 03-08.
    const day = timeText(new Date()).slice(5, 10)
    return ok(c, inLanguageOf(signedIn(c, world), { zh: `${day} 直播`, en: `Live on ${day}` }))
  })

  app.post('/live/control/session/createOrUpdate', async (c) => {
    const member = signedIn(c, world)
    // The account list is taken out of the rest because the session keeps it under another name,
    // accounts. A missing list is treated like an empty one and refused below.
    const { accountLanguageList = [], ...sent } = await c.req.json<Partial<SavedLiveSession>>()
    if (!sent.title?.trim()) throw new Refusal('请输入场次标题', 'Please enter a title')
    if (!accountLanguageList.length) throw new Refusal('请选择直播账号', 'Please choose an account')
    const accounts = accountLanguageList.map(({ shortVideoAccountId, languageId }) => ({
      shortVideoAccountId,
      languageId: Number(languageId),
    }))
    // Looked up after the checks above, since the lookup may add a session and a refused request
    // must not leave one behind.
    const session = sessionOf(member, sent.liveSessionNo ?? '', world)
    const { id, liveSessionNo, liveStatus, date } = session
    // All scenes are written in the language of the first chosen account. There is one, as an
    // empty list has been refused already.
    const sceneList = sent.sceneList?.map((scene) =>
      savedScene(scene, { liveSessionId: id, liveSessionNo }, accounts[0]!.languageId, member, world),
    )
    // Later sources win, so the order matters: the stored id, status and date override whatever
    // the page sent, and the prepared accounts and scenes replace the raw ones.
    Object.assign(session, sent, { id, liveStatus, date, accounts, sceneList })
    return ok(c)
  })

  app.post('/live/control/session/delete/:id', (c) => {
    const { liveSessions } = signedIn(c, world)
    const index = liveSessions.findIndex(({ id }) => id === Number(c.req.param('id')))
    // Has to come before the splice, which would take an index of -1 as the last session and
    // remove that one.
    if (index < 0) throw new Refusal('场次不存在', 'There is no such session')
    if (liveSessions[index]!.liveStatus === LiveStatus.live)
      throw new Refusal('直播中的场次不能删除', 'A session on air cannot be deleted')
    liveSessions.splice(index, 1)
    return ok(c)
  })

  app.post('/live/control/session/publish/:liveSessionNo', (c) => {
    const member = signedIn(c, world)
    const session = ownLiveSession(member, c.req.param('liveSessionNo'))
    // The program is worked out from the session as pages see it and sent back. This handler
    // writes nothing to the session, so its status stays as it was.
    const program = programOf(liveSessionFor(member, session, world))
    if (!program.length) throw new Refusal('请先添加场景文案', 'Please add a scene with a text first')
    return ok(c, program)
  })

  /** The phone tells that the live goes on. One that has ended in the meantime stays so. */
  app.post('/live/control/session/syncLiveStatus', async (c) => {
    const { liveSessionNo, liveStatus } = await c.req.json<{ liveSessionNo: string; liveStatus: number }>()
    const session = ownLiveSession(signedIn(c, world), liveSessionNo)
    if (session.liveStatus === LiveStatus.ended) throw new Refusal('直播已结束', 'The live has ended')
    // The request brings a number, but the status is held as text.
    session.liveStatus = String(liveStatus)
    return ok(c)
  })

  /** From the live phone. 2: it has begun, 1: it is over. */
  app.post('/live/control/update/session/status/:liveSessionNo/:value', (c) => {
    const session = ownLiveSession(signedIn(c, world), c.req.param('liveSessionNo'))
    // Any value other than 2 ends the session, not just 1.
    session.liveStatus = c.req.param('value') === '2' ? LiveStatus.live : LiveStatus.ended
    return ok(c)
  })

  app.post('/live/control/create/session', async (c) => {
    const member = signedIn(c, world)
    const { sessionList } = await c.req.json<{ sessionList: BegunSession[] }>()
    for (const { liveSessionNo, shortVideoAccountId, streamIn, streamOut } of sessionList) {
      // The account is checked before the session is looked up, so an unknown account does not add
      // a session for its entry.
      const account = member.accounts.find(({ id }) => id === Number(shortVideoAccountId))
      if (!account) throw new Refusal('账号不存在', 'There is no such account')
      // Older pages send no language: the account's last one is used, or English if it has none.
      const accounts = [
        { shortVideoAccountId: account.id, languageId: account.lastLanguage ?? languages.en.id },
      ]
      // A known session keeps its title, scenes and status. Just its account and the two stream
      // fields are replaced.
      Object.assign(sessionOf(member, liveSessionNo, world), { accounts, streamIn, streamOut })
    }
    return ok(c, world.newId())
  })

  app.post('/live/control/update/camera/:liveSessionNo/:cameraType', (c) => {
    const session = ownLiveSession(signedIn(c, world), c.req.param('liveSessionNo'))
    session.cameraType = Number(c.req.param('cameraType'))
    return ok(c)
  })
}

/** The member's session with this number, which may be a new one. */
function sessionOf(member: DevMember, liveSessionNo: string, world: World): DevLiveSession {
  // A known session is returned as the stored object itself, so callers change it in place.
  const known = member.liveSessions.find((one) => one.liveSessionNo === liveSessionNo)
  if (known) return known
  const now = timeText(new Date())
  // Until something is saved, the title is the month, day and time of creation, such as 03-08
  // 14:30.
  const session: DevLiveSession = {
    id: world.newId(),
    liveSessionNo,
    date: now.slice(0, 10),
    accounts: [],
    title: now.slice(5, 16),
    liveStatus: LiveStatus.waiting,
    liveType: AnchorType.person,
    bgType: LiveBgType.real,
    promptVoiceFlag: PromptVoiceFlag.on,
    sceneList: [],
  }
  // Stored at once and in front, so that callers need not add it and lists show the newest first.
  member.liveSessions.unshift(session)
  return session
}

/** Numbers what is new, and translates what has no translation yet. */
function savedScene(
  scene: LiveScene,
  session: { liveSessionId: number; liveSessionNo: string },
  languageId: number,
  member: DevMember,
  world: World,
): LiveScene {
  // An id that was sent is kept, so saving a scene again does not give it a new identity.
  const sceneId = scene.id ?? world.newId()
  const language = languageOf(languageId)
  // The order of the list decides turnNo, counted from 1: a text moved from third to first place
  // becomes 1, whatever number it came with. A translation that was sent is kept even if its text
  // has changed. An empty or missing one is made from aiText, or from realText where there is no
  // aiText.
  const sceneTextList = scene.sceneTextList?.map((text, index): SceneText => ({
    ...text,
    ...session,
    sceneId,
    id: text.id ?? world.newId(),
    turnNo: index + 1,
    languageId,
    languageName: language && inLanguageOf(member, language.name),
    translateText: text.translateText || translate(text.aiText || text.realText || '', languageId),
  }))
  return { ...scene, ...session, id: sceneId, sceneTextList }
}
