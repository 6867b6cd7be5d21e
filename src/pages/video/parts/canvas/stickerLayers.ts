import { computed, shallowReactive } from 'vue'
import { useLoaded } from '@/common/js/loaded'
import { isStill } from '@/common/js/merging'
import { createQueue } from '@/common/js/queue'
import type { Segment } from '@/config/api/path'
import { followChange } from '@/config/service/changes'
import { loading } from '@/platform/notice'
import type { EditorLayer, LayerPlacement, StickerBusinessType } from '@/types/layer'
import type { ReplyEnvelope } from '@/types/reply'
import { loadStickerLayers, saveStickerLevels, updateStickerLayer } from './stickers'

/**
 * The layers of a canvas as the member sees them. What the member has moved stays there while the server is told, and
 * until it has answered; what it does not take goes back to its place. `mayChange` is asked before each change.
 */
export function useStickerLayers(
  id: Segment,
  type: StickerBusinessType | undefined,
  mayChange: () => Promise<boolean>,
) {
  /** By the layers' `uid`, as they were moved: perhaps not on the server yet. */
  const unsaved = shallowReactive(new Map<EditorLayer['uid'], EditorLayer>())
  let lost = 0

  /** One call after the other: no answer then knows less than an earlier one. */
  const inTurn = createQueue()

  /** For one that the member waits for. The way out of the page waits for it too, before it is sent. */
  const change = <Reply>(send: () => Promise<Reply>) =>
    followChange(loading.during(inTurn(async () => ((await mayChange()) ? send() : undefined))))

  const loaded = useLoaded<EditorLayer[]>([], (options) => inTurn(() => loadStickerLayers(id, type, options)))

  async function save(moved: EditorLayer): Promise<void> {
    const { uid, aiEditor } = moved
    const isNewest = () => unsaved.get(uid) === moved
    const reply = await inTurn(async () =>
      isNewest() && (await mayChange()) ? updateStickerLayer(moved, id, type) : undefined,
    )
    if (!reply || !isNewest()) return
    const stored = loaded.data?.find((one) => one.uid === uid)
    if (reply.code !== 0) lost += 1
    else if (stored) stored.aiEditor = aiEditor
    unsaved.delete(uid)
  }

  return {
    list: computed(() =>
      loaded.data?.map((layer) => ({ ...layer, aiEditor: (unsaved.get(layer.uid) ?? layer).aiEditor })),
    ),
    get failure() {
      return loaded.failure
    },
    load: loaded.load,
    isSaving: computed(() => unsaved.size > 0),
    change,

    async placeStickerLayer(placement: LayerPlacement, layer: EditorLayer): Promise<void> {
      if (isSamePlace(placement, layer.aiEditor)) return
      const moved = { ...layer, aiEditor: placement }
      unsaved.set(layer.uid, moved)
      await save(moved)
    },

    /** Puts these in their order, the lowest first, and leaves those that have come since where they lie. */
    async reorder(layers: EditorLayer[]): Promise<ReplyEnvelope | undefined> {
      const order = layers.map(({ uid }) => uid)
      await loading.during(loaded.load())
      if (!loaded.failure) return change(() => saveStickerLevels(id, inOrder(loaded.data ?? [], order), type))
    },

    /**
     * Answers whether the server has taken all that was moved. What it has not answered is sent once more, and then given
     * up: whoever tries again can leave.
     */
    async settle(): Promise<boolean> {
      const before = lost
      if (unsaved.size) await loading.during(inTurn(() => Promise.resolve()))
      if (unsaved.size) await loading.during(Promise.all([...unsaved.values()].map(save)))
      if (unsaved.size) {
        lost += unsaved.size
        unsaved.clear()
        await loaded.load()
      }
      return lost === before
    },

    /** Answers whether the member has seen what the server has, where lost answers have left that open. */
    async isSeen(): Promise<boolean> {
      if (!loaded.data || !loaded.failure) return true
      const seen = loaded.data
      await loading.during(loaded.load())
      return !loaded.failure && isStill(seen, loaded.data)
    },
  }
}

function inOrder(layers: EditorLayer[], order: EditorLayer['uid'][]): EditorLayer[] {
  const placeOf = ({ uid }: EditorLayer) => order.indexOf(uid)
  const ordered = layers
    .filter((layer) => placeOf(layer) >= 0)
    .sort((one, other) => placeOf(one) - placeOf(other))
  layers.forEach((layer, place) => placeOf(layer) < 0 && ordered.splice(place, 0, layer))
  return ordered
}

function isSamePlace(one: LayerPlacement, other: LayerPlacement): boolean {
  const keys = ['angle', 'positionWidth', 'positionHeight', 'positionLeft', 'positionTop'] as const
  return keys.every((key) => Number(one[key]) === Number(other[key]))
}
