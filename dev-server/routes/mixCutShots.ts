/*
 * Serves the shots of a member's mix-cut tasks over HTTP: listing, adding, changing and deleting
 * them, and storing what is said in them. Reads look a shot up in the signed-in member's own
 * tasks. Each change goes through taskToEdit, mostly by way of shotToEdit, so a paid task is
 * refused and an unpaid order for it is cancelled before anything is altered. Texts are made when
 * they are first read: textsOf adds the missing ones to the shot, and saving finds only texts that
 * exist by then.
 */
import type { Context, Hono } from 'hono'
import type { MixCutShot, MixCutShotStuff, MixCutShotText } from '../../src/types/mixCut'
import { accountGroupsOf, findTask } from '../matrixTasks'
import { ok, Refusal } from '../reply'
import { languageOf } from '../seed/languages'
import type { DevMember } from '../seed/members'
import type { DevMixCutTask } from '../seed/mixCutTasks'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'
import { listed } from './accounts'
import { taskToEdit } from './mixCutTasks'

const MOST_SHOTS = 10
const MOST_STUFF = 5
const LONGEST_TEXT = 720
const SHORTEST_TEXT = 12

/** The parts of a task's videos, with what is said in them for each account. */
export function mixCutShotRoutes(app: Hono, world: World): void {
  app.get('/mix/cut/shot/list/:id', (c) => {
    const member = signedIn(c, world)
    const task = findTask(member.mixCutTasks, c.req.param('id'))
    // The stored text list comes along with the spread and is then replaced by the completed one,
    // so the spread has to stay first.
    const rows = task.shots.map((shot): MixCutShot => ({
      ...shot,
      mixCutId: task.id,
      mixCutShotTextList: textsOf(task, shot, member, world),
    }))
    return ok(c, rows)
  })

  app.post('/mix/cut/shot/add/:id', (c) => {
    const { shots } = taskToEdit(c, world)
    // Checked before the push: with 9 shots a tenth is added, with 10 the request is refused.
    if (shots.length >= MOST_SHOTS) throw new Refusal('最多添加10个镜头', 'There can be 10 shots')
    // The 5 seconds lie within the 3 to 60 that the update route accepts, so a fresh shot can be
    // saved without touching its length.
    shots.push({ id: world.newId(), shotTime: 5, shotText: '', shotPrompt: '', mixCutShotStuffList: [] })
    return ok(c)
  })

  app.post('/mix/cut/shot/delete/:shotId', (c) => {
    const { task, shot } = shotToEdit(c, c.req.param('shotId'))
    // findShot returns the very object from this array, so indexOf finds it and splice removes
    // just that one.
    task.shots.splice(task.shots.indexOf(shot), 1)
    return ok(c)
  })

  /** It comes whole, but the texts and materials in it have ways of their own. */
  app.post('/mix/cut/shot/update', async (c) => {
    // A field left out falls back to its default: without shotTime the request is refused as 0
    // seconds, without shotText or shotPrompt the stored one is emptied.
    const { id, shotTime = 0, shotText = '', shotPrompt = '' } = await c.req.json<MixCutShot>()
    const { shot } = shotToEdit(c, id)
    if (shotTime < 3 || shotTime > 60)
      throw new Refusal('镜头时长为3到60秒', 'A shot lasts between 3 and 60 seconds')
    if (shotText.length > LONGEST_TEXT) throw new Refusal('文案过长', 'This text is too long')
    // Only these three fields are copied, so the lists that come in the body cannot overwrite the
    // stored ones.
    Object.assign(shot, { shotTime, shotText, shotPrompt })
    return ok(c)
  })

  app.post('/mix/cut/shot/add/stuff/:id/:shotId', async (c) => {
    const { mixCutShotStuffList } = await c.req.json<{ mixCutShotStuffList: MixCutShotStuff[] }>()
    const { shot } = shotToEdit(c, c.req.param('shotId'))
    // The joined list is a new array that is stored only after the check. With 4 videos present
    // and 2 sent, all 6 are refused and the shot keeps its 4.
    const stuff = [...(shot.mixCutShotStuffList ?? []), ...mixCutShotStuffList]
    if (stuff.length > MOST_STUFF) throw new Refusal('仅支持选择5个视频', 'A shot takes 5 videos')
    shot.mixCutShotStuffList = stuff
    return ok(c)
  })

  app.post('/mix/cut/shot/text/list/:shotId', (c) => {
    const member = signedIn(c, world)
    const { task, shot } = findShot(member, c.req.param('shotId'))
    return ok(c, textsOf(task, shot, member, world))
  })

  app.post('/mix/cut/shot/text/save/:shotId', async (c) => {
    const { mixCutShotTextList } = await c.req.json<{ mixCutShotTextList: MixCutShotText[] }>()
    const { shot } = shotToEdit(c, c.req.param('shotId'))
    for (const { id, mixCutText = '', languageId, prompt } of mixCutShotTextList) {
      // Looks only among the texts that textsOf has stored on the shot. Number() lets the id
      // arrive as a string.
      const text = shot.mixCutShotTextList?.find((one) => one.id === Number(id))
      if (!text) throw new Refusal('账号不存在', 'There is no such account')
      if (mixCutText.length < SHORTEST_TEXT || mixCutText.length > LONGEST_TEXT)
        throw new Refusal('文案长度为12到720个字符', 'A text has between 12 and 720 characters')
      // A prompt that is left out keeps the old one, while languageId is taken as it comes.
      Object.assign(text, { mixCutText, languageId, prompt: prompt ?? text.prompt })
    }
    return ok(c)
  })

  function shotToEdit(c: Context, shotId: unknown) {
    const found = findShot(signedIn(c, world), shotId)
    // The task's id is passed on because taskToEdit would otherwise read the path's id, which most
    // shot routes do not have. It throws if the task is paid.
    taskToEdit(c, world, found.task.id)
    return found
  }
}

/**
 * Shot routes name no task that is relied on, so all tasks of this member are searched and the
 * owning one is returned too. A shot of another member counts as missing.
 */
function findShot({ mixCutTasks }: DevMember, shotId: unknown) {
  for (const task of mixCutTasks) {
    const shot = task.shots.find(({ id }) => id === Number(shotId))
    if (shot) return { task, shot }
  }
  throw new Refusal('镜头不存在', 'There is no such shot')
}

/** One for each account of the task; those of accounts that have been given up stay with the shot. */
export function textsOf(
  task: DevMixCutTask,
  shot: MixCutShot,
  member: DevMember,
  world: World,
): MixCutShotText[] {
  // The new list is attached to the shot itself, so texts pushed below are still there at the next
  // request, with the same ids.
  const texts = (shot.mixCutShotTextList ??= [])
  const accounts = accountGroupsOf(task, member).flatMap((group) => group.accounts)
  return accounts.map(({ entry, account }) => {
    // Texts are matched by the task's account entry. With texts for entries 1 and 2 and accounts 2
    // and 3, a text for 3 is added, 2 and 3 are returned, and 1 stays stored.
    let text = texts.find(({ mixCutAccountId }) => mixCutAccountId === entry.id)
    if (!text)
      texts.push(
        (text = {
          id: world.newId(),
          mixCutAccountId: entry.id,
          languageId: entry.languageId,
          mixCutText: '',
        }),
      )
    const { nickName, displayName, avatar, platform, siteName, isMaster } = listed(account, member, world)
    const language = languageOf(text.languageId)
    // A copy is sent. Account and language names are worked out anew at each reading and are not
    // stored with the text.
    return {
      ...text,
      mixCutId: task.id,
      mixCutShotId: shot.id,
      platform,
      siteName,
      isMaster,
      accountName: displayName || nickName,
      accountAvatar: avatar,
      languageName: language && inLanguageOf(member, language.name),
    }
  })
}
