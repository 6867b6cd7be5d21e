import { hasElements, hasFrames, secondsIn } from '@/common/js/shotTypes'
import { ShotType, type MatrixTaskShot } from '@/types/learningMatrix'

// What a shot needs before its videos can be made.

const isLongEnough = (shot: MatrixTaskShot) => secondsIn(shot) >= Number(shot.minUploadTotalTime ?? 0)

export const isComplete = (shot: MatrixTaskShot, type: ShotType): boolean =>
  type === ShotType.footage ? isLongEnough(shot) : hasFrames(shot) && !!shot.replaceImg

/** What keeps the shot of this number from being made. One without a change stays as it is in the source. */
export function missingIn(shot: MatrixTaskShot, type: ShotType, number: number): string {
  if (type === ShotType.footage)
    return isLongEnough(shot) ? '' : `镜头${number}中已上传秒数不能低于${shot.minUploadTotalTime}秒`
  if (isComplete(shot, type) || !hasElements(shot)) return ''
  return hasFrames(shot)
    ? `请上传镜头${number}中替换的元素`
    : `请选择镜头${number}中选择画面，选择您想替换的元素`
}
