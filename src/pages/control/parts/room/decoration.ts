import { computed, onUnmounted, watch } from 'vue'
import { useSharedDraft } from '@/common/js/draft'
import { useLoaded } from '@/common/js/loaded'
import { createQueue } from '@/common/js/queue'
import { queueOf } from '@/common/js/saveQueue'
import { deepClone } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { loading } from '@/platform/notice'
import { onShow } from '@/platform/pages'
import { LiveBgType, LiveCameraType, type LiveSession, type LiveTheme } from '@/types/live'
import { roomDevices } from './devices'
import { useRoomLayers } from './roomLayers'

const { control, device, live } = API.live

interface Room extends LiveSession {
  /** The server has no layers of it yet. */
  isBare: boolean
}

/**
 * How the room of a session looks. The devices show every choice at once; the session has it when it is saved, and what
 * was not outlives a reload, and who leaves before that.
 */
export function useDecoration(liveSessionNo: string) {
  const draft = useSharedDraft<Room>(['live room', liveSessionNo], ask, {
    queue: queueOf('live session', liveSessionNo),
  })
  async function ask(options: CallOptions) {
    const reply = await SERVICE.GETREQUEST<LiveSession>(control.sessionInfo(liveSessionNo), {}, options)
    await themesComing
    return reply && { ...reply, data: furnished({ liveSessionNo, ...reply.data }) }
  }

  const themes = useLoaded<LiveTheme[]>([], (options) => SERVICE.GETREQUEST(control.themeList, {}, options))
  let themesComing: Promise<void> | undefined
  const themeOf = (topicId?: number) => themes.data?.find(({ id }) => id === topicId)
  const themeInfo = computed(() => themeOf(draft.data?.topicId))

  /** A session that has no theme yet begins with the first, one without layers with those of its theme. */
  function furnished(session: LiveSession): Room {
    const { topicId = themes.data?.[0]?.id } = session
    const theme = themeOf(topicId)
    const editorLayers = session.editorLayers ?? (themes.data && layersOf(theme))
    return { ...session, topicId, editorLayers, isBare: !session.editorLayers && theme !== undefined }
  }

  /** They may show another room by now. */
  function renew() {
    if (hasLayers.value) void layers.renew()
    if (draft.data?.bgType === LiveBgType.virtual) untold = draft.data.bgUrl
    void tellBackground()
  }
  const devices = roomDevices(liveSessionNo, renew)
  devices.take()
  // Another one may have been opened over this page.
  onShow(() => {
    if (devices.isMine()) return
    devices.take()
    renew()
  })

  const layers = useRoomLayers(
    computed({
      get: () => draft.data?.editorLayers ?? [],
      set(next) {
        if (draft.data) draft.data.editorLayers = next
      },
    }),
    devices,
  )

  /** Those of its theme may not have come. */
  const hasLayers = computed(() => draft.data?.editorLayers !== undefined)

  async function load() {
    themesComing = themes.load()
    await Promise.all([draft.load(), themesComing])
    // Who has gone on to the prompts already goes live in this room.
    if (!isLeft) return
    await show()
    await layers.settle()
  }
  let isLeft = false
  onUnmounted(() => (isLeft = true))

  /** Has the devices show the room. */
  async function show() {
    if (!draft.data || !devices.isMine()) return
    const { cameraType } = draft.data
    if (cameraType === LiveCameraType.pc) void devices.tellPc(device.pcStartPush, { cameraType })
    if (hasLayers.value) await layers.show()
  }
  // It may come, or get the layers of its theme, with a load that follows a slow save.
  watch([() => draft.data, hasLayers], () => void show())

  const inTurn = createQueue()
  /** The background of which the AI live server has not heard yet, and never will when another theme replaces it. */
  let untold: string | undefined

  const tellBackground = () =>
    inTurn(async () => {
      const bgUrl = draft.data?.bgUrl
      if (!bgUrl || bgUrl !== untold) return
      const reply = await devices.tellAiServer(live.updateBg, { bgUrl })
      if (reply && untold === bgUrl) untold = undefined
    })

  const settleDevices = () => Promise.all([layers.settle(), loading.during(tellBackground())])

  async function store(options?: CallOptions): Promise<boolean> {
    const send = (room: Room) =>
      SERVICE.POSTREQUEST(control.updateThemeV2, { ...room, isBare: undefined }, options)
    const reply = await draft.saveWhole({}, send, options)
    // The page may have been left meanwhile.
    draft.keep()
    return reply?.code === 0
  }

  return {
    draft,
    themes,
    themeInfo,
    layers,
    hasLayers,
    load,

    /** What is not saved is given up, also what the PC has yet to confirm. */
    async reload() {
      await layers.settle()
      await load()
      if (draft.failure) return
      for (const [field, { theirs }] of Object.entries(draft.changes() ?? {}))
        Object.assign(draft.data!, { [field]: theirs })
      await show()
    },

    /** Its layers replace those of the room, also where the room has the theme already. */
    themeChange(theme: LiveTheme) {
      if (!draft.data) return
      Object.assign(draft.data, { topicId: theme.id, bgUrl: '' })
      void layers.show(layersOf(theme))
    },

    bgChange(bgUrl: string) {
      if (!draft.data) return
      draft.data.bgUrl = bgUrl
      if (draft.data.bgType !== LiveBgType.virtual) return
      untold = bgUrl
      void tellBackground()
    },

    /** Answers whether the server has taken the room as the member sees it. */
    async save(): Promise<boolean> {
      await settleDevices()
      return store()
    },

    /** The same for who goes on to another page: what is not changed is not sent. */
    async settle(options?: CallOptions): Promise<boolean> {
      await settleDevices()
      const isStored = !draft.data?.isBare && !draft.isChanged('topicId', 'bgUrl', 'editorLayers')
      return isStored || store(options)
    },
  }
}

const layersOf = (theme?: LiveTheme) => deepClone(theme?.editorLayers ?? [])
