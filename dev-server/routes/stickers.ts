/*
 * Keeps the layers of each canvas as an array in the member's layers map, under business type and
 * id, with the position in the array as the stacking order. The routes get their array from
 * layersOf, which creates it on first use and, for a video, brings the figure layer in line with
 * the video's record. They then change that array in place. Replacing it instead would lose the
 * change, as the map would still hold the old one.
 */
import type { Context, Hono } from 'hono'
import { LayerType, StickerBusinessType, type EditorLayer, type LayerPlacement } from '../../src/types/layer'
import { MakingType } from '../../src/types/video'
import { ok } from '../reply'
import { backgrounds, stickers } from '../seed/decorations'
import type { DevMember } from '../seed/members'
import { inLanguageOf } from '../seed/text'
import { signedIn, type World } from '../world'
import { figurePicture } from './figures'
import { findVideo } from './videos'

const FIGURE = { zh: '形象', en: 'Figure' }

const PATH = '/digital/sticker/info/:businessType/:id'

/** The layers of canvases, from the bottom to the top. */
export function stickerRoutes(app: Hono, world: World): void {
  app.get(PATH, (c) => ok(c, layersOf(c, world)))

  app.put(PATH, async (c) => {
    const added = await c.req.json<EditorLayer>()
    // The server's name and uid come after the spread, so they win over those in the request.
    // Changing, removing and sorting find layers by this uid.
    const layer = { ...added, name: nameOf(added, signedIn(c, world)), uid: world.newId() }
    const layers = layersOf(c, world)
    if (layer.type === LayerType.base) layer.url ??= groundOf(c, world)
    // A background lies over those before it, and beneath all else.
    const isAbove = ({ type }: EditorLayer) => type !== LayerType.base && type !== LayerType.background
    // With base, background and sticker present, a new background goes in at index 2, under the
    // sticker. Other types skip the search, and they land on top, as does a background with
    // nothing above it.
    const above = layer.type === LayerType.background ? layers.findIndex(isAbove) : -1
    layers.splice(above < 0 ? layers.length : above, 0, layer)
    return ok(c)
  })

  app.post(PATH, async (c) => {
    const changed = await c.req.json<EditorLayer>()
    const layer = layersOf(c, world).find(({ uid }) => uid === changed.uid)
    // Only the picture and the placement can change here; type, name and uid stay. A uid that is
    // not on the canvas changes nothing and still gets a normal reply.
    if (layer) Object.assign(layer, { url: changed.url, aiEditor: changed.aiEditor })
    return ok(c)
  })

  app.delete(`${PATH}/:uid`, (c) => {
    const layers = layersOf(c, world)
    const at = layers.findIndex(({ uid }) => uid === Number(c.req.param('uid')))
    // Without this test, the -1 of an unknown uid would make splice remove the topmost layer.
    if (at >= 0) layers.splice(at, 1)
    return ok(c)
  })

  app.post('/digital/sticker/info/level/update/:businessType/:id', async (c) => {
    const { editorLayers } = await c.req.json<{ editorLayers: EditorLayer[] }>()
    const order = editorLayers.map(({ uid }) => uid)
    // Sorts the stored array itself. A layer that the request leaves out gets -1 and so ends up
    // beneath the listed ones.
    layersOf(c, world).sort((one, other) => order.indexOf(one.uid) - order.indexOf(other.uid))
    return ok(c)
  })
}

function nameOf({ type, id }: EditorLayer, member: DevMember): string | undefined {
  if (type === LayerType.person) return inLanguageOf(member, FIGURE)
  const picture = (type === LayerType.background ? backgrounds : stickers).find((one) => one.id === id)
  return picture && inLanguageOf(member, picture.name)
}

function layersOf(c: Context, world: World): EditorLayer[] {
  const { businessType, id } = c.req.param()
  const key = `${businessType}/${id}`
  const isVideo = Number(businessType) === StickerBusinessType.video
  const { layers: canvases } = signedIn(c, world)
  // A video starts with a base layer, other canvases start empty. The array is stored at once, so
  // that what the routes do to it lasts.
  const layers = canvases.get(key) ?? (isVideo ? newCanvas(c, world) : [])
  canvases.set(key, layers)
  if (isVideo) showFigure(layers, c, world)
  return layers
}

/** Of a matrix shot, the video that replaces it. */
function groundOf(c: Context, world: World): string {
  const { businessType, id } = c.req.param()
  const shots = signedIn(c, world).learningTasks.flatMap(({ record }) => record.matrixTaskShotList ?? [])
  const shot =
    Number(businessType) === StickerBusinessType.matrixShot && shots.find((one) => one.id === Number(id))
  // Falls back to the studio picture where the canvas is no matrix shot, the shot is not found, or
  // it has no material with a cover.
  return (shot && shot.matrixTaskShotMaterialList?.[0]?.coverPic) || ground(world)
}

const ground = (world: World) => `${world.base}/media/backgrounds/studio.webp`

function newCanvas(c: Context, world: World): EditorLayer[] {
  // Size 2 gives a canvas of 640 by 360, any other value one of 360 by 640. The base layer fills
  // it.
  const isWide = findVideo(c, world).record.videoSize === 2
  const [width, height] = isWide ? [640, 360] : [360, 640]
  return [{ uid: world.newId(), type: LayerType.base, url: ground(world), aiEditor: filling(width, height) }]
}

/** The figure of the video, as it was chosen last: a still, which the app places, or a video that fills the canvas. */
function showFigure(layers: EditorLayer[], c: Context, world: World): void {
  const { peopleMaking, peopleId, peopleMakingSource } = findVideo(c, world).record
  // A record keeps the figure of the library that a video of the member has followed.
  const still =
    peopleMaking === MakingType.own ? undefined : figurePicture(peopleId, signedIn(c, world), world)
  const url = still ?? peopleMakingSource
  const [base] = layers
  const at = layers.findIndex(({ type }) => type === LayerType.figure)
  // An unchanged url leaves the layer alone, which keeps its uid and the placement the member gave
  // it. Without a figure layer the index is -1, so the comparison is with undefined and a new
  // layer follows.
  if (!base || !url || layers[at]?.url === url) return
  // Starts from the base layer's canvas size. A still gets a width and height of 0, while a video
  // takes over the whole placement of the base.
  const figure: EditorLayer = {
    uid: world.newId(),
    type: LayerType.figure,
    name: inLanguageOf(signedIn(c, world), FIGURE),
    url,
    backDataType: still ? 1 : 2,
    aiEditor: { ...base.aiEditor, ...(still && { positionWidth: 0, positionHeight: 0 }) },
  }
  // A first figure goes directly above the base layer. A changed one takes the place of the old,
  // so the stacking stays as the member arranged it.
  if (at < 0) layers.splice(1, 0, figure)
  else layers[at] = figure
}

const filling = (width: number, height: number): LayerPlacement => ({
  angle: 0,
  canvasWidth: width,
  canvasHeight: height,
  positionWidth: width,
  positionHeight: height,
  positionLeft: 0,
  positionTop: 0,
})
