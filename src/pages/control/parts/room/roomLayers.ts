import { computed, shallowReactive, shallowRef, type Ref } from 'vue'
import { createQueue } from '@/common/js/queue'
import { API } from '@/config/api'
import type { DeviceOptions } from '@/config/service/devices'
import { loading } from '@/platform/notice'
import { sleep } from '@/platform/sleep'
import { LiveBgType, type LiveLayer, type LiveSession, type WrittenPlacement } from '@/types/live'
import { DeviceReplyCode, type AlignedPlace, type DeviceReply } from '@/types/liveDevice'
import { roomDevices, type RoomDevices } from './devices'
import { aligned, isPicture, shifted } from './layerChanges'

const { device, live } = API.live

/** How often, and after which pauses, a PC that does not answer is told of the room. */
const TRIES = 10
const BETWEEN_TRIES = 2000

export type RoomLayers = ReturnType<typeof useRoomLayers>

/**
 * The layers of a live room, the lowest first, which the PC lays over the picture. It is told of every change at once, and
 * `layers` have it when the PC has answered, whatever it says.
 */
export function useRoomLayers(layers: Ref<LiveLayer[]>, { tellPc }: RoomDevices) {
  /** Those that the member arranges. The PC finds their pictures in `icon` too. */
  const pictures = computed(() => layers.value.filter(isPicture).map((one) => ({ ...one, icon: one.url })))
  /** By the layers' ids, the places of which the PC has not heard yet. Quick taps count from them. */
  const sent = shallowReactive(new Map<number, WrittenPlacement>())
  /** One command after the other: what is done last is what stays. */
  const inTurn = createQueue()
  /** The last one whose answer decides what the room is. */
  let decision: Promise<boolean> = Promise.resolve(true)

  /** Takes what answers whether the PC has. */
  function decide(run: () => Promise<boolean>): Promise<boolean> {
    decision = inTurn(async () => {
      const isHeard = await run()
      if (isHeard && isUnsure) await sendAll()
      return isHeard
    })
    return decision
  }

  /**
   * Without an answer nobody knows what the PC shows; all layers are sent anew before the next command then. One that
   * refuses a command was started anew and has no layers: it gets them at once. One that refuses these shows others.
   */
  let isUnsure = false
  const isRefused = ({ code }: DeviceReply) => code === DeviceReplyCode.refused

  /** Answers whether the PC has heard of them. */
  async function sendAll(options?: DeviceOptions): Promise<boolean> {
    const reply = await tellPc(device.pcLayersInit, { layers: pictures.value }, options)
    isUnsure = !reply || isRefused(reply)
    return !!reply
  }

  /** In the background, also once the page has been left. */
  async function insist() {
    const sendAgain = async () => isUnsure && sendAll({ showErrMsg: false })
    for (let tries = 0; tries < TRIES; tries++) {
      await inTurn(sendAgain)
      if (!isUnsure) return
      await sleep(BETWEEN_TRIES)
    }
  }

  async function tell<Data>(path: string, body: object): Promise<DeviceReply<Data> | undefined> {
    if (isUnsure && !(await sendAll())) return
    const reply = await tellPc<Data>(path, body)
    isUnsure ||= !reply || isRefused(reply)
    return reply
  }

  /** For what is not to be tapped again meanwhile. Answers whether the PC has heard of it. */
  async function command(
    path: string,
    body: object,
    apply?: () => LiveLayer[],
    prepare?: () => Promise<unknown>,
  ): Promise<boolean> {
    const telling = decide(async () => {
      await prepare?.()
      const reply = await tell(path, body)
      if (reply && apply) layers.value = apply()
      return !!reply
    })
    return loading.during(telling)
  }

  /**
   * A PC that was started anew takes any new layer, but refuses one that it should have. Where there is none yet, it may have
   * those of another room.
   */
  async function findAnew() {
    const [known] = pictures.value
    await (known ? tell(device.pcLayersTransform, known) : sendAll())
  }

  /** As it is now: what the caller has of the layer may be older than an answer. */
  const placeOf = ({ id }: LiveLayer) => sent.get(id) ?? layers.value.find((one) => one.id === id)?.aiEditor

  /** Stays in the background: the member goes on moving. Answers whether the PC has heard of it. */
  async function place(
    layer: LiveLayer,
    change: (from: WrittenPlacement) => WrittenPlacement,
  ): Promise<boolean> {
    const from = placeOf(layer)
    if (!from) return false
    const aiEditor = change(from)
    sent.set(layer.id, aiEditor)
    const isNewest = () => sent.get(layer.id) === aiEditor
    return decide(async () => {
      // A later change takes this one along.
      if (!isNewest()) return false
      const reply = await tell(device.pcLayersTransform, { ...layer, aiEditor })
      if (reply && sent.has(layer.id))
        layers.value = layers.value.map((one) => (one.id === layer.id ? { ...one, aiEditor } : one))
      if (isNewest()) sent.delete(layer.id)
      return !!reply
    })
  }

  return {
    pictures,
    placeOf,
    place,
    /** Has the PC show these layers, or those of the room, and no others. What was on its way to the ones before is void. */
    async show(next?: LiveLayer[]) {
      sent.clear()
      if (next) layers.value = next
      await inTurn(() => sendAll())
    },
    /** The same for what the room is now, including changes that are on their way. */
    async renew() {
      await inTurn(() => sendAll())
      await insist()
    },
    /** For a PC that should have the room: sent anew, it would forget which layers are mirrored. */
    async confirm() {
      await inTurn(findAnew)
      await insist()
    },
    /** The PC finds the place. */
    async align(layer: LiveLayer, type: number) {
      const asking = inTurn(() => tell<AlignedPlace>(device.pcLayerAlign, { id: layer.id, type }))
      const reply = await loading.during(asking)
      if (reply) await place(layer, (from) => aligned(from, reply.data ?? {}))
    },
    /** Only the PC keeps whether a layer is mirrored. */
    mirror: ({ id }: LiveLayer) => command(device.pcLayerMirror, { id }),
    remove: ({ id }: LiveLayer) =>
      command(device.pcLayersRemove, { id }, () => layers.value.filter((one) => one.id !== id)),
    raise: ({ id }: LiveLayer) => command(device.pcLayersMoveUp, { id }, () => shifted(layers.value, id, 1)),
    lower: ({ id }: LiveLayer) =>
      command(device.pcLayersMoveDown, { id }, () => shifted(layers.value, id, -1)),
    add: (layer: LiveLayer) => command(device.pcLayersAdd, layer, () => [...layers.value, layer], findAnew),
    /** Waits until the room is what is to be stored. A PC that does not answer hears of it later. */
    async settle() {
      await loading.during(decision)
      void insist()
    },
  }
}

/**
 * Has the devices of a live that has begun show its room, or none where it was never decorated. Until then they may have had
 * another one on air.
 */
export function showRoom({ liveSessionNo, editorLayers, bgType, bgUrl }: LiveSession): void {
  const devices = roomDevices(liveSessionNo, () => void layers.renew())
  const layers = useRoomLayers(shallowRef(editorLayers ?? []), devices)
  if (!devices.take()) void layers.renew()
  else if (editorLayers) void layers.confirm()
  if (bgUrl && bgType === LiveBgType.virtual) void devices.tellAiServer(live.updateBg, { bgUrl })
}
