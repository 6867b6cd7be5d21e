import { onUnmounted, ref, watch } from 'vue'
import { useTimers } from '@/common/js/timers'
import { aiServerUrl } from '@/components/live/aiServer'
import { asItIsNow, fetchFromDevice } from '@/config/service/devices'
import { releaseFile } from '@/platform/files'
import { onShow } from '@/platform/pages'
import { playSound, type Sound } from '@/platform/sound'
import type { LiveSession, SceneText } from '@/types/live'

/** One text of a live, as the member hears it before saying it. */
export interface PromptAudioItem extends Pick<SceneText, 'liveSessionNo' | 'turnNo' | 'expertUrl'> {
  textId: SceneText['id']
}

export const promptsOf = ({ sceneList }: LiveSession): PromptAudioItem[] =>
  (sceneList ?? []).flatMap(({ sceneTextList }) =>
    (sceneTextList ?? []).map(({ liveSessionNo, turnNo, id, expertUrl }) => ({
      liveSessionNo,
      turnNo,
      textId: id,
      expertUrl,
    })),
  )

const BEFORE_EACH = 1000
const ASKS_AGAIN_AFTER = 2000

/** Plays the recordings of a live one after the other, and names the video that goes with each. */
export function usePrompts() {
  const isAudioOpen = ref(false)
  const expertVideoUrl = ref('')
  const timers = useTimers()
  const pause = (ms: number) => new Promise<void>((resolve) => timers.after(ms, resolve))
  let current: { sound: Sound; file: string } | undefined
  let run = 0

  function silence() {
    current?.sound.stop()
    if (current) releaseFile(current.file)
    current = undefined
  }

  function stop() {
    run += 1
    timers.stop()
    silence()
    expertVideoUrl.value = ''
  }

  /** '' where the AI live server has none, nothing when it did not answer. */
  function recordingOf({ liveSessionNo, turnNo, textId }: PromptAudioItem, showErrMsg: boolean) {
    const folder = `${aiServerUrl(liveSessionNo)}/audio/originalTextPrompt/${liveSessionNo}`
    return fetchFromDevice(`${folder}/${turnNo}_${textId}.wav`, { showErrMsg })
  }

  const heard = (file: string) =>
    new Promise<void>((resolve) => {
      const sound = playSound(file, { isMuted: !isAudioOpen.value, onEnd: resolve })
      current = { sound, file }
    }).then(silence)

  async function play(prompts: PromptAudioItem[]): Promise<void> {
    stop()
    const thisRun = run
    for (const prompt of prompts) {
      expertVideoUrl.value = prompt.expertUrl ? asItIsNow(prompt.expertUrl) : ''
      await pause(BEFORE_EACH)
      let file = await recordingOf(prompt, true)
      while (file === undefined && thisRun === run) {
        await pause(ASKS_AGAIN_AFTER)
        file = await recordingOf(prompt, false)
      }
      if (thisRun !== run) return releaseFile(file ?? '')
      if (file) await heard(file)
    }
  }

  watch(isAudioOpen, (isOpen) => current?.sound.mute(!isOpen))
  onShow(() => current?.sound.resume())
  onUnmounted(stop)

  return { isAudioOpen, expertVideoUrl, play, stop }
}
