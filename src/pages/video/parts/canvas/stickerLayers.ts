import { computed, shallowReactive } from 'vue'
import { useLoaded } from '@/common/js/loaded'
import type { Segment } from '@/config/api/path'
import { loading } from '@/platform/notice'
import type { EditorLayer, LayerPlacement, StickerBusinessType } from '@/types/layer'
import { loadStickerLayers, updateStickerLayer } from './stickers'

/**
 * The layers of a canvas as the member sees them. What the member has moved stays there while the server is told; what
 * it does not take goes back to its place.
 */
export function useStickerLayers(id: Segment, type?: StickerBusinessType) {
  /** By the layers' `uid`: not on the server yet. */
  const unsaved = shallowReactive(new Map<EditorLayer['uid'], LayerPlacement>())
  let lost = 0

  // One call after the other: no answer then knows less than an earlier one.
  let last: Promise<unknown> = Promise.resolve()
  function inTurn<Answer>(call: () => Promise<Answer>): Promise<Answer> {
    const answer = last.then(call)
    last = answer.catch(() => undefined)
    return answer
  }

  const loaded = useLoaded<EditorLayer[]>([], (options) => inTurn(() => loadStickerLayers(id, type, options)))

  return {
    list: computed(() =>
      loaded.data?.map((layer) => ({ ...layer, aiEditor: unsaved.get(layer.uid) ?? layer.aiEditor })),
    ),
    get failure() {
      return loaded.failure
    },
    load: loaded.load,
    isSaving: computed(() => unsaved.size > 0),

    async placeStickerLayer(placement: LayerPlacement, layer: EditorLayer): Promise<void> {
      const { uid } = layer
      if (isSamePlace(placement, layer.aiEditor)) return
      unsaved.set(uid, placement)
      const isNewest = () => unsaved.get(uid) === placement
      const reply = await inTurn(async () =>
        isNewest() ? updateStickerLayer({ ...layer, aiEditor: placement }, id, type) : undefined,
      )
      if (!isNewest()) return
      const stored = loaded.data?.find((one) => one.uid === uid)
      if (reply?.code !== 0) lost += 1
      else if (stored) stored.aiEditor = placement
      unsaved.delete(uid)
    },

    /** Answers whether the server has taken all that was moved. */
    async settle(): Promise<boolean> {
      const before = lost
      if (unsaved.size) await loading.during(last)
      return lost === before
    },
  }
}

function isSamePlace(one: LayerPlacement, other: LayerPlacement): boolean {
  const keys = ['angle', 'positionWidth', 'positionHeight', 'positionLeft', 'positionTop'] as const
  return keys.every((key) => Number(one[key]) === Number(other[key]))
}
