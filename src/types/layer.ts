export const LayerType = { figure: 1, background: 2, sticker: 3, base: 4, person: 5 } as const
export type LayerType = (typeof LayerType)[keyof typeof LayerType]

/** Where a layer lies, in pixels of the canvas. The server may give texts of numbers: `inNumbers` reads both. */
export interface LayerPlacement {
  /** Degrees, clockwise, about the layer's centre. */
  angle: number
  canvasWidth: number
  canvasHeight: number
  /** Before the turn, like the corner below. */
  positionWidth: number
  positionHeight: number
  positionLeft: number
  positionTop: number
}

/** One layer of a canvas. */
export interface EditorLayer {
  /** The server's number of the layer. */
  uid?: number
  /** What the layer was made from. */
  id?: number
  type: LayerType
  /** Missing on a base without a picture. */
  url?: string
  /** 2: `url` is a video. */
  backDataType?: number
  name?: string
  aiEditor: LayerPlacement
}

/** Whose layers are meant. */
export const StickerBusinessType = { video: 1, matrixShot: 2, matrixBackground: 3 } as const
export type StickerBusinessType = (typeof StickerBusinessType)[keyof typeof StickerBusinessType]

/** A canvas in its own pixels, and by what factor it is drawn. */
export interface CanvasSize {
  width: number
  height: number
  scale?: number
}
