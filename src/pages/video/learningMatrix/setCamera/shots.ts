import { computed, reactive } from 'vue'
import { hasType, typeOf as typeIn } from '@/common/js/shotTypes'
import { useTimers } from '@/common/js/timers'
import { useUnsavedChanges } from '@/common/js/unsaved'
import { deepClone, isSameFile } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { usePage } from '@/platform/pages'
import {
  LearningMatrixStep,
  ShotType,
  SourceParseStatus,
  SourceVideoType,
  type MatrixShotMaterial,
  type MatrixTaskShot,
} from '@/types/learningMatrix'
import { setLine, type LineTexts } from '../../parts/learning/lines'
import type { MatrixTaskDraft } from '../../parts/learning/task'
import { useLengths } from './lengths'
import { isComplete, missingIn } from './rules'

/** Of switches that are tapped again and again, the server gets the last state. */
const SETTLED = 500

/**
 * The shots that were found in a source, which the member reworks; the server gets each change in the background. What
 * takes a while finds its shot by the id: a reload of the task puts new records in its place.
 */
export function useShots(task: MatrixTaskDraft) {
  const { other, setCamera } = API.video.learningMatrix
  const quietly = { showLoading: false }
  const list = computed(() => task.data?.matrixTaskShotList ?? [])
  const shotOf = (id: number) => list.value.find((shot) => shot.id === id)
  const isText = computed(() => Number(task.data?.sourceVideoType) === SourceVideoType.text)

  /** What the member has chosen here, by shot, as long as the server can't know it. */
  const { earlier } = useUnsavedChanges<Record<number, ShotType>>(
    ['shot types', usePage().query.cutId],
    () => types,
    { lasts: true },
  )
  const types: Record<number, ShotType> = reactive(earlier ?? {})
  const typeOf = (shot: MatrixTaskShot): ShotType =>
    isText.value ? ShotType.footage : typeIn(shot, types[shot.id])
  const { store, isStored } = task
  useLengths(task)

  const { after, stop } = useTimers()
  const settling = new Map<unknown, ReturnType<typeof setTimeout>>()

  function whenSettled(what: unknown, run: () => unknown) {
    const timer = settling.get(what)
    if (timer !== undefined) stop(timer)
    settling.set(what, after(SETTLED, run))
  }

  function addVideos(id: number, videos: readonly MatrixShotMaterial[]) {
    const shot = shotOf(id)
    if (!shot) return
    shot.matrixTaskShotMaterialList = [...(shot.matrixTaskShotMaterialList ?? []), ...deepClone(videos)]
    void store()
  }

  const has = (shot: MatrixTaskShot, { userUploadVideoUrl: url }: MatrixShotMaterial) =>
    shot.matrixTaskShotMaterialList?.some((row) => isSameFile(row.userUploadVideoUrl, url)) ?? false

  /** Why the member cannot go on. */
  const missing = computed(() => {
    if (!list.value.length) return '暂无镜头信息'
    return list.value.map((shot, place) => missingIn(shot, typeOf(shot), place + 1)).find(Boolean) ?? ''
  })

  return reactive({
    list,
    isText,
    typeOf,
    isStored,
    store,
    addVideos,
    isComplete: (shot: MatrixTaskShot) => isComplete(shot, typeOf(shot)),
    missing,
    /** The first shot that lacks something. */
    firstMissing: () => list.value.find((shot) => missingIn(shot, typeOf(shot), 1)),

    setType(shot: MatrixTaskShot, type: ShotType) {
      types[shot.id] = type
      if (!hasType(shot)) return
      shot.shotType = type
      void store()
    },

    removeVideo(id: number, place: number) {
      const shot = shotOf(id)
      if (!shot) return
      // Without videos it would count as one of elements.
      types[id] = typeOf(shot)
      shot.matrixTaskShotMaterialList?.splice(place, 1)
      void store()
    },

    /** Adds the videos of another shot that this one does not have. */
    reuse(shot: MatrixTaskShot, { matrixTaskShotMaterialList: videos = [] }: MatrixTaskShot) {
      addVideos(
        shot.id,
        videos.filter((video) => !has(shot, video)),
      )
    },

    /** Takes the shot as it is in the source for an own video. Answers whether it was none yet. */
    quote(shot: MatrixTaskShot): boolean {
      const video: MatrixShotMaterial = {
        userUploadVideoUrl: shot.shotVideoUrl,
        coverPic: shot.coverPic,
        userUploadVideoRealTime: shot.shotVideoRealTime,
        userUploadVideoFormatTime: shot.shotVideoFormatTime,
        userUploadVideoNumberTime: shot.shotVideoNumberTime,
      }
      if (has(shot, video)) return false
      addVideos(shot.id, [video])
      return true
    },

    /** Takes marked frames, or the picture of what replaces the elements in them. */
    async setElements(
      id: number,
      fields: Pick<MatrixTaskShot, 'replaceElementConfigList' | 'replaceImg'>,
    ): Promise<void> {
      const shot = shotOf(id)
      if (!shot) return
      types[id] = ShotType.element
      Object.assign(shot, fields, { isUpdate: 1, shotType: ShotType.element })
      const marked = { id, isUpdate: 1 }
      await task.saveRow('matrixTaskShotList', marked, (body) => SERVICE.POSTREQUEST(other.isUpdate, body))
      await store()
    },

    setLine(id: number, texts: Partial<LineTexts>) {
      setLine(list.value, id, texts)
      void store()
    },

    setLipSync(shot: MatrixTaskShot, startAiPeople: number) {
      shot.startAiPeople = startAiPeople
      const row = { startAiPeople, id: shot.id }
      const send = (body: object) => SERVICE.POSTREQUEST(setCamera.aiPeople, body, quietly)
      whenSettled(shot.id, () => task.saveRow('matrixTaskShotList', row, send, quietly))
    },

    setSourceAudio(shot: MatrixTaskShot, isOn: boolean) {
      shot.useSourceAudio = isOn ? 1 : 0
      const row = { useSourceAudio: shot.useSourceAudio, id: shot.id }
      const send = (body: object) => SERVICE.POSTREQUEST(setCamera.shotAudio, body)
      return task.saveRow('matrixTaskShotList', row, send)
    },

    /** Whether the voice of the source goes on speaking in all of them. */
    setSourceVoice(isOn: boolean) {
      const { id } = task.data!
      const useSourceVideoTimbre = isOn ? 1 : 2
      task.data!.useSourceVideoTimbre = useSourceVideoTimbre
      const send = (body: object) => SERVICE.POSTREQUEST(setCamera.sourceTimbre, body, quietly)
      whenSettled('voice', () => task.save({ useSourceVideoTimbre, id }, send, quietly))
    },

    /** Gives them up, so that another source can be handed in. Answers whether they are gone. */
    async drop(): Promise<boolean> {
      const gone = { matrixTaskShotList: [], sourceVideoParseStatus: undefined }
      const send = () => SERVICE.POSTREQUEST(setCamera.reapply(task.data!.id))
      const reply = await task.save(gone, send)
      // The server may have done it without an answer.
      if (!reply) await task.load()
      const isGone = reply
        ? reply.code === 0
        : Number(task.data!.sourceVideoParseStatus) !== SourceParseStatus.parsed
      if (!isGone) return false
      // Also what was changed in them and not saved yet.
      Object.assign(task.data!, gone)
      await task.load()
      return true
    },

    /** Saves them for the next step. Answers whether the server has them. */
    finish: () =>
      task.saveAll({ step: LearningMatrixStep.voice, checkUploadTime: true }, () => !missing.value),
  })
}

export type LearningShots = ReturnType<typeof useShots>
