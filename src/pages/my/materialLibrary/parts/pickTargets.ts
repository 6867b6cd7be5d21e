import { setRddrawingVideoImg } from '@/common/js/events'
import { mergedRow, unlessReplaced } from '@/common/js/merging'
import { shotMaterialOf, useShotVideos } from '@/common/js/shotVideos'
import { AIGC_VIDEO, changeRecord, LEARNING_MATRIX, type RecordKind } from '@/common/js/records'
import { sentTask } from '@/common/js/shotTypes'
import { deepClone, saveAigcRecord, showToast } from '@/common/js/util'
import { isGenerating } from '@/common/js/work'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { MaterialPickQuery, MemberMaterial } from '@/types/material'
import type { ReplyEnvelope } from '@/types/reply'
import type { AigcTask } from '@/types/video'

/** Answers whether the library has done its work and can be left. */
type Write = (picks: readonly MemberMaterial[]) => Promise<boolean>
/** Puts the picks, of which there is at least one, into the record. */
type Change<Caller> = (
  record: Caller,
  picks: readonly [MemberMaterial, ...MemberMaterial[]],
  query: MaterialPickQuery,
) => void

/** Where picks go, by the `pageUrl` of the page that asks for them. The library takes its target while it is set up. */
export const pickTargets: Record<string, (query: MaterialPickQuery) => Write> = {
  tuShengVideo: inVideo(API.video.aigc.updateConfig, (record, picks, { updataType }) => {
    const urls = picks.map(({ url }) => url)
    if (updataType === '1') record.referencePicList = [...(record.referencePicList ?? []), ...urls].slice(-2)
    if (updataType === '2') record.firstImg = urls[0]
    if (updataType === '3') record.lastImg = urls[0]
  }),

  AiDriven: inVideo(API.video.aigc.updateDraft, (record, [{ url, coverPic }], { updataType }) => {
    const picture = coverPic || url
    if (updataType === '1') Object.assign(record, { baseVideoUrl: url, coverPic: picture })
    else Object.assign(record, { actionSource: url, actionSourcePic: picture, startDriverAction: 1 })
  }),

  generationText: inVideo(API.video.aigc.updateDraft, (record, [{ url }]) => {
    Object.assign(record, { useCustomerAudio: url, realTextContent: '', translateTextContent: '' })
  }),

  videoStitching: inVideo(API.video.aigc.updateDraft, (record, [pick], { currSceneIndex }) => {
    const video = { videoUrl: pick.url, coverPic: pick.coverPic ?? '' }
    const scenes = (record.sceneList ??= [])
    const scene = scenes[Number(currSceneIndex)]
    const added = {
      sceneIndex: scenes.length + 1,
      sceneType: 1,
      transitionCommand: '转场名称',
      transitionId: -1,
    }
    if (scene) Object.assign(scene, video)
    else scenes.push({ ...added, ...video })
  }),

  videoElementReplacement: inVideo(API.video.aigc.updateDraft, (record, [pick], { updataType }) => {
    // A video without a cover must not keep that of the one before.
    if (updataType === '1') Object.assign(record, { baseVideoUrl: pick.url, coverPic: pick.coverPic ?? '' })
    else record.replaceSource = pick.url
  }),

  learningMatrixSetCamera: inRecord(
    LEARNING_MATRIX,
    (task) => SERVICE.POSTREQUEST(API.video.learningMatrix.setCamera.update, sentTask(task)),
    (task, [pick], { curIndex }) => {
      const shot = task.matrixTaskShotList?.[Number(curIndex)]
      if (shot) (shot.matrixTaskShotMaterialList ??= []).push(shotMaterialOf(pick))
    },
  ),

  setCamera: ({ cutId = '', shotId = '' }) => {
    const add = useShotVideos(cutId, shotId)
    return async (picks) => {
      if (!picks.length) return showToast('请选择视频素材')
      return add(
        picks.map(({ url, realTime, coverPic, title }) => ({
          url,
          videoTime: realTime,
          coverPic,
          fileName: title,
        })),
      )
    }
  },

  setRddrawingVideo: ({ id, _curImgType: curImgType }) => {
    return async ([pick]) => {
      if (pick) setRddrawingVideoImg.send({ id, imgUrl: pick.url, curImgType })
      return pick !== undefined
    }
  },
}

/**
 * Into a video made by AI. One that AI has begun to work on meanwhile takes no picks: the asking page leads to where the
 * member sees how far that is.
 */
function inVideo(path: string, change: Change<AigcTask>) {
  return inRecord(AIGC_VIDEO, (task) => saveAigcRecord(task, {}, path), change, isGenerating)
}

/** Into the record of the asking page, which loads it anew when it is shown. */
function inRecord<Caller extends object>(
  kind: RecordKind<Caller>,
  save: (record: Caller) => Promise<ReplyEnvelope | undefined>,
  change: Change<Caller>,
  isClosed?: (newest: Caller) => boolean,
) {
  return (query: MaterialPickQuery): Write => {
    /** The last attempt. Where its answer was lost, its picks may be in the record: the next ones take their place. */
    let last: { before: Caller; sent: Caller } | undefined

    return async ([first, ...others]) => {
      if (!first) return true
      const withPicks = (newest: Caller) => {
        if (isClosed?.(newest)) return
        const before = last ? mergedRow(last.before, [last.sent], newest, unlessReplaced) : newest
        last = { before, sent: deepClone(before) }
        change(last.sent, [first, ...others], query)
        return last.sent
      }
      return (await changeRecord(kind, query.id ?? '', withPicks, save))?.code === 0
    }
  }
}
