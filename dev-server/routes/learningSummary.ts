/*
 * Submits a learning task, which places its order and starts its videos, and then reports on them.
 * The summary joins the task's record with its payment, goods, voice, music and the state of each
 * account's video, while the progress route answers for one account entry. Videos are matched to
 * accounts by shortVideoAccountId. Their begin and end times, compared with the clock, tell when
 * the task was submitted and whether it is done.
 */
import type { Hono } from 'hono'
import {
  MusicUse,
  ShotType,
  type LearningSummary,
  type MatrixTaskProgress,
  type MatrixTaskResult,
} from '../../src/types/learningMatrix'
import { MatrixVideoStatus } from '../../src/types/matrix'
import { OrderType } from '../../src/types/order'
import { accountVoList, lengthOf, voicesOf } from '../matrixSales'
import { findTask } from '../matrixTasks'
import { progressOf, startMatrixJob } from '../matrixVideos'
import { paymentOf, placeOrder, unpaidOrder } from '../orders'
import { ok, Refusal } from '../reply'
import { tracks } from '../seed/decorations'
import { cutShots, type DevLearningTask } from '../seed/learningTasks'
import type { DevMember } from '../seed/members'
import { products } from '../seed/products'
import { inLanguageOf, timeText } from '../seed/text'
import { signedIn, type World } from '../world'
import { learningRecord, learningToEdit } from './learningTasks'
import { videoRow } from './matrixVideos'
import { productRow } from './products'
import { allVoices } from './voices'

/** A task that has been submitted. Its videos are made at once; they are published after they are paid. */
export function learningSummaryRoutes(app: Hono, world: World): void {
  app.post('/matrix/task/submit/:id', (c) => {
    const member = signedIn(c, world)
    const { id, owes } = findTask(member.learningTasks, c.req.param('id'))
    const request = { orderType: OrderType.learningMatrix, mixCutId: id }
    // Its order may have been cancelled.
    const isMade = owes && !unpaidOrder(world, member, request)
    // A task that owes and has no unpaid order left only gets a new order, since its videos exist
    // and learningToEdit would refuse it. Otherwise the check must come before placeOrder, so that
    // a refused task leaves no order behind.
    const task = isMade ? undefined : learningToEdit(c, world)
    placeOrder(world, member, request)
    // The shots are cut from the task before the job starts, because startMatrixJob receives the
    // task with them already set.
    if (task) startMatrixJob(Object.assign(task, { owes: true, shots: cutShots(task) }))
    return ok(c)
  })

  app.get('/matrix/task/info/:id', (c) => {
    const member = signedIn(c, world)
    return ok(c, summaryOf(findTask(member.learningTasks, c.req.param('id')), member, world))
  })

  app.get('/matrix/task/progress/:id', (c) => {
    // The id in the path is that of an account entry, not of a task, so each task is searched
    // until one has both the entry and a video for its account.
    for (const { accounts, videos } of signedIn(c, world).learningTasks) {
      const entry = accounts.find(({ id }) => id === Number(c.req.param('id')))
      const video = videos.find(({ accountId }) => accountId === entry?.shortVideoAccountId)
      if (!video) continue
      const { status, rate } = progressOf(video)
      const progress: MatrixTaskProgress = { status: shownStatus(status), progress: rate ?? 0 }
      return ok(c, progress)
    }
    throw new Refusal('视频不存在', 'There is no such video')
  })
}

/** Those that wait for their turn count as begun. */
const shownStatus = (status: MatrixVideoStatus) =>
  status === MatrixVideoStatus.waiting ? MatrixVideoStatus.generating : status

function summaryOf(task: DevLearningTask, member: DevMember, world: World): LearningSummary {
  // The accounts are taken out of the record because they come back below with their videos added.
  const { matrixTaskAccountList = [], ...record } = learningRecord(task, member, world)
  const { publishType, matrixTaskShotList = [], useMusic, userUploadBackgroundMusic } = record
  // A task keeps the name of its product, so the product is found by that name and not by an id.
  // Any publishType other than 1 shows no product.
  const product = Number(publishType) === 1 && products.find(({ name }) => name === task.product)
  const changed = matrixTaskShotList.find(({ shotType }) => Number(shotType) === ShotType.element)
  // A timbreIds that is not one single number becomes NaN and matches no voice; the name then
  // comes from voicesOf alone.
  const voice = allVoices(member, world).find(({ timbreId }) => timbreId === Number(record.timbreIds))
  // The saved music may be a full address, so it is enough that it contains the media path of a
  // track. Music that matches no track is called the member's own.
  const track = tracks.find(({ media }) => userUploadBackgroundMusic?.includes(media))
  const music = {
    [MusicUse.source]: { zh: '原视频音乐', en: 'Music of the source' },
    [MusicUse.own]: track?.name ?? { zh: '我的音乐', en: 'My music' },
    [MusicUse.none]: { zh: '无', en: 'None' },
  }
  // The last video to finish decides. With ends at 1000 and 3000, end is 3000 and the task is made
  // once the clock has passed it. The 0 keeps Math.max from giving -Infinity without videos, and
  // the length check keeps such a task from counting as made.
  const end = Math.max(0, ...task.videos.map(({ ends }) => ends))
  const isMade = task.videos.length > 0 && end < Date.now()
  // Later keys win over earlier ones, so the status set here replaces those from the record and
  // the payment. Moving the spreads down would bring the old values back.
  return {
    ...record,
    ...(task.videos.length && paymentOf(task, OrderType.learningMatrix, member, world)),
    // How far its videos are, whoever has paid or published them.
    status: isMade ? MatrixVideoStatus.generated : task.videos.length ? MatrixVideoStatus.generating : 0,
    productMyListVO: product ? productRow(product, member, world) : undefined,
    videoTimeDesc: lengthOf(task),
    accountVoList: accountVoList(task, member, world),
    musicTitle: useMusic && inLanguageOf(member, music[useMusic]),
    ...(changed && {
      shotType: ShotType.element,
      replaceImg: changed.replaceImg,
      replaceElementConfigList: changed.replaceElementConfigList,
    }),
    matrixTaskAccountList: matrixTaskAccountList.map((account): MatrixTaskResult => {
      // An account without a video goes out unchanged, with no status or rate.
      const video = task.videos.find(({ accountId }) => accountId === account.shortVideoAccountId)
      if (!video) return account
      // A failed video has the rate -1, and one without a rate yet has 0.
      const { status, rate } = progressOf(video)
      const { url, coverPic, shortVideoName, showPublishButton } = videoRow(video, task, member, world)
      return {
        ...account,
        status: shownStatus(status),
        rate: status === MatrixVideoStatus.failed ? -1 : (rate ?? 0),
        videoFinalUrl: url,
        coverPic,
        title: shortVideoName,
        showPublishButton,
        shortVideoDesc: account.videoDescAiText,
      }
    }),
    matrixTaskShotList: matrixTaskShotList.map((shot) => ({
      ...shot,
      matrixTaskShotTextList: shot.matrixTaskShotTextList?.map((text) => ({
        ...text,
        matrixAccountInfo: {
          platform: text.platform ?? '',
          nickName: text.nickName,
          siteName: text.siteName,
          lastLanguageName: text.accountLanguageName,
        },
      })),
    })),
    timbreMakingSource: record.timbreMakingSource ?? voice?.demoAudio,
    timbreName: voicesOf(task, member).timbreName || voice?.timbreName,
    submitTime: task.videos[0] && timeText(new Date(task.videos[0].begins)),
    generatorTime: isMade ? timeText(new Date(end)) : undefined,
    taskId: task.videos.length ? `M${task.id}${73_120}` : undefined,
  }
}
