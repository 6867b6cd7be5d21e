import { ShotType, SourceVideoType, type MatrixTask, type MatrixTaskShot } from '@/types/learningMatrix'

// What takes the place of a shot of a learning matrix, or in it.

export const hasFrames = ({ replaceElementConfigList }: MatrixTaskShot) => !!replaceElementConfigList?.length
export const hasElements = (shot: MatrixTaskShot) => hasFrames(shot) || !!shot.replaceImg

/** Of other shots the server has no type: to it, they are of own videos. */
export const hasType = (shot: MatrixTaskShot) => Number(shot.isUpdate) === 1 && hasElements(shot)

/** What was `chosen`, or else elements, unless it has own videos. */
export function typeOf(shot: MatrixTaskShot, chosen?: ShotType): ShotType {
  if (hasType(shot) && shot.shotType) return shot.shotType
  return chosen ?? (shot.matrixTaskShotMaterialList?.length ? ShotType.footage : ShotType.element)
}

/** How long the member's own videos in a shot last together, exact to the hundredth. */
export function secondsIn({ matrixTaskShotMaterialList: own = [] }: MatrixTaskShot): number {
  const sum = own.reduce((all, { userUploadVideoNumberTime: one }) => all + (Number(one) || 0), 0)
  return Math.round(sum * 100) / 100
}

function sentTypeOf(shot: MatrixTaskShot): ShotType | undefined {
  if (hasType(shot)) return typeOf(shot)
  // What AI has drawn anew stays as the server has it, until own videos take its place.
  const isRedrawn = shot.waitConfirmPicList?.length && !shot.matrixTaskShotMaterialList?.length
  return isRedrawn ? shot.shotType : ShotType.footage
}

/** The task as the server gets it whole, whichever page sends it. A text has no pictures with elements. */
export function sentTask(task: MatrixTask): MatrixTask {
  const isText = Number(task.sourceVideoType) === SourceVideoType.text
  const matrixTaskShotList = task.matrixTaskShotList?.map((shot) => ({
    ...shot,
    shotType: isText ? ShotType.footage : sentTypeOf(shot),
    alreadyMinUploadTotalTime: secondsIn(shot),
  }))
  return { ...task, matrixTaskShotList }
}
