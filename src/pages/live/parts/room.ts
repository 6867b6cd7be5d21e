import { onUnmounted, shallowRef } from 'vue'
import { useTimers } from '@/common/js/timers'
import { getSocketUrl } from '@/common/js/util'
import { parsed } from '@/platform/http'
import { onShow } from '@/platform/pages'
import { openSocket, type Socket } from '@/platform/socket'
import { playSound, type Sound } from '@/platform/sound'
import type { LiveLayer, LiveSocketMessage } from '@/types/live'
import { LiveDeviceType } from '@/types/liveDevice'
import type { PhoneLive } from './phoneLive'

const CONNECTS_AGAIN_AFTER = 3000

/** What is changed in a live room on another phone: the pictures over it, and the music, which is played here. */
export function useRoom() {
  const stickerList = shallowRef<LiveLayer[]>([])
  let music: Sound | undefined
  const timers = useTimers()
  let socket: Socket | undefined
  let isLeft = false

  function leave() {
    timers.stop()
    socket?.close()
  }
  onUnmounted(() => {
    isLeft = true
    leave()
    silence()
  })

  function silence() {
    music?.stop()
    music = undefined
  }
  // A phone can hold the sounds of an app that is behind another.
  onShow(() => music?.resume())

  /** In place of the one before, until the page is left. */
  function join(live: PhoneLive) {
    leave()
    if (isLeft) return
    socket = openSocket(getSocketUrl(live.memberId, LiveDeviceType.livePhone, live.liveSessionNo), {
      onOpen: () => {},
      onText: take,
      onEnd: () => timers.after(CONNECTS_AGAIN_AFTER, () => join(live)),
    })
  }

  function take(text: string) {
    const message = parsed(text)
    if (typeof message !== 'object' || !message) return
    const { currBgMusicObj, editorLayers } = message as LiveSocketMessage
    if (currBgMusicObj) {
      silence()
      if (currBgMusicObj.isPlay) music = playSound(currBgMusicObj.url, { onEnd: silence })
    } else if (Array.isArray(editorLayers)) stickerList.value = editorLayers
  }

  return { stickerList, join }
}
