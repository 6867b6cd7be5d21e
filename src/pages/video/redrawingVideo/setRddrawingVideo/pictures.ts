import type { MatrixTaskShot, RedrawPicture } from '@/types/learningMatrix'

/** A picture of a shot, with its place there and that of the shot in the source. */
export interface PlacedPicture extends RedrawPicture {
  shot: number
  place: number
  coverPic?: string
}

/** The pictures of all shots, one after the other. */
export const picturesIn = (shots: readonly MatrixTaskShot[]): PlacedPicture[] =>
  shots.flatMap(({ waitConfirmPicList, coverPic }, shot) =>
    (waitConfirmPicList ?? []).map((picture, place) => ({ ...picture, shot, place, coverPic })),
  )

/** For those who hear the page. */
export const nameOf = ({ shot, place }: PlacedPicture) => `镜头${shot + 1} 数据${place + 1}`

/** The frame of the source stands where nothing new was drawn. */
export const shownOf = ({ realPic, replacePic, coverPic }: PlacedPicture, isFrame = false) =>
  (!isFrame && replacePic) || realPic || coverPic

/** From one picture of the strip to the next, as a part of its width. */
const STEP = 158 / 750

/** How many pictures a finger has pushed the strip on (or back, below 0); at least one. */
export function pushedBy(distance: number, stripWidth: number): number {
  const pictures = Math.round(Math.abs(distance) / (stripWidth * STEP))
  return Math.sign(distance) * Math.max(1, pictures)
}
