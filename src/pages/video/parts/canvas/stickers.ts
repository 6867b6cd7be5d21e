import { loadImageInfo, showToast } from '@/common/js/util'
import { API } from '@/config/api'
import type { Segment } from '@/config/api/path'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { systemText } from '@/platform/locale'
import {
  LayerType,
  StickerBusinessType,
  type CanvasSize,
  type EditorLayer,
  type LayerPlacement,
} from '@/types/layer'

/** What a canvas has to know of its video. */
export interface CanvasVideo {
  /** 1: upright. */
  videoSize?: number
  /** As large as the figure, where that is a video itself. */
  figureCover?: string
  /** Who presents it, on a layer of their own; empty for somebody without a picture, who has none. */
  presenter?: string
}

const { stickerList, stickerAdd, stickerEdit, stickerDel, stickerLevelUpdate } = API.video.material
const { video } = StickerBusinessType

// The layers that the server keeps for what `id` and its kind name, the lowest first.

export const loadStickerLayers = (id: Segment, type: StickerBusinessType = video, options?: CallOptions) =>
  SERVICE.GETREQUEST<EditorLayer[]>(stickerList(type, id), {}, options)

export const addStickerLayer = (
  layer: EditorLayer,
  id: Segment,
  type: StickerBusinessType = video,
  options?: CallOptions,
) => SERVICE.PUTREQUEST(stickerAdd(type, id), layer, options)

/** Stays in the background: the member goes on moving layers. */
export const updateStickerLayer = (layer: EditorLayer, id: Segment, type: StickerBusinessType = video) =>
  SERVICE.POSTREQUEST(stickerEdit(type, id), layer, { showLoading: false })

export const deleteStickerLayer = (id: Segment, uid: Segment, type: StickerBusinessType = video) =>
  SERVICE.DELETEREQUEST(stickerDel(type, id, uid))

/** Takes who has presented a video off its canvas. Answers whether nobody stands there. */
export async function isPresenterGone(id: Segment, type?: StickerBusinessType): Promise<boolean> {
  const reply = await loadStickerLayers(id, type)
  if (reply?.code !== 0) return false
  const presenter = reply.data?.find((layer) => layer.type === LayerType.person)
  return !presenter || (await deleteStickerLayer(id, presenter.uid ?? '', type))?.code === 0
}

export const saveStickerLevels = (
  id: Segment,
  editorLayers: EditorLayer[],
  type: StickerBusinessType = video,
) => SERVICE.POSTREQUEST(stickerLevelUpdate(type, id), { editorLayers })

/** What a canvas measures upright; lying, the other way round. */
const [SHORT, LONG] = [360, 640]

/** The size that the base layer fixes for ever, else the largest that an editor of this size shows whole. */
export function getCanvasSize(
  videoSize: number | null | undefined,
  box: { width: number; height: number },
  base?: EditorLayer,
): CanvasSize {
  const fixed = { width: Number(base?.aiEditor.canvasWidth), height: Number(base?.aiEditor.canvasHeight) }
  if (fixed.width && fixed.height) return fixed
  const [width, height] = (videoSize ?? 1) === 1 ? [SHORT, LONG] : [LONG, SHORT]
  // An editor that is not drawn measures nothing.
  if (box.width <= 0 || box.height <= 0) return { width, height }
  return {
    width: even(Math.min(box.width, (box.height * width) / height)),
    height: even(Math.min(box.height, (box.width * height) / width)),
  }
}

/** Videos have even sides. */
const even = (length: number) => 2 * Math.floor(Math.ceil(length) / 2)

/** Covers the canvas. */
export const filling = ({ width, height }: CanvasSize): LayerPlacement => ({
  angle: 0,
  canvasWidth: width,
  canvasHeight: height,
  positionWidth: width,
  positionHeight: height,
  positionLeft: 0,
  positionTop: 0,
})

/** As large as the picture itself, but no wider than that; nothing for one that cannot be read. */
export async function sizeOf(
  picture: string,
  widest: number,
): Promise<Pick<LayerPlacement, 'positionWidth' | 'positionHeight'> | undefined> {
  const info = await loadImageInfo(picture)
  if (!info?.width) return
  const factor = Math.min(1, widest / info.width)
  return { positionWidth: info.width * factor, positionHeight: info.height * factor }
}

/** A new layer near the upper left corner, with room beside it. */
export async function stickerOf(
  { id, url }: { id: number; url: string },
  canvas: CanvasSize,
): Promise<EditorLayer | undefined> {
  const size = await sizeOf(url, canvas.width - 40)
  if (!size) return void showToast(systemText('lost'))
  const aiEditor = { ...filling(canvas), ...size, positionLeft: 20, positionTop: 50 }
  return { type: LayerType.sticker, id, url, aiEditor }
}

/** A new one stands small at the lower right; who follows another stands where the member has put that one. */
export async function presenterOf(
  url: string,
  canvas: CanvasSize,
  before?: EditorLayer,
): Promise<EditorLayer | undefined> {
  const size = await sizeOf(url, canvas.width)
  if (!size) return void showToast(systemText('lost'))
  const positionWidth = Number(before?.aiEditor.positionWidth) || 80
  const positionHeight = (positionWidth * size.positionHeight) / size.positionWidth
  const place = before?.aiEditor ?? {
    ...filling(canvas),
    positionLeft: canvas.width - 140,
    positionTop: canvas.height - positionHeight - 20,
  }
  return {
    type: LayerType.person,
    id: 0,
    ...before,
    url,
    aiEditor: { ...place, positionWidth, positionHeight },
  }
}
