import { onUnmounted, ref, shallowRef } from 'vue'
import { useTimers } from '@/common/js/timers'
import { releaseFile } from '@/platform/files'
import { onHide } from '@/platform/pages'
import type { PickedFile } from '@/platform/pickers'
import { startRecording, type Recording } from '@/platform/recorder'

const TICK = 100

/**
 * Records one take after another. Each lasts until the next begins, or the component is gone. A call or a look at
 * another app ends a recording, and what was said until then is kept, unless it `isDropped` at that moment.
 */
export function useVoiceRecorder(options: { maxSeconds: () => number; isDropped: () => boolean }) {
  const take = shallowRef<PickedFile>()
  const recording = shallowRef<Recording>()
  const seconds = ref(0)
  /** How loud it was lately, each from 0 to 1. */
  const levels = ref<number[]>([])
  const { every, stop: stopTimers } = useTimers()

  /** The phone may open the microphone only after the recording was ended, or another one begun. */
  let isWanted = false
  let newest = 0

  /** Answers at its end, with the take if there is one. */
  async function start(): Promise<PickedFile | 'refused' | 'impossible' | undefined> {
    forget()
    const mine = ++newest
    isWanted = true
    const opened = await startRecording()
    if (!opened) return 'impossible'
    if (opened === 'refused') return opened
    if (!isWanted || mine !== newest) return void opened.cancel()
    recording.value = opened
    follow(opened)
    const file = await opened.file
    if (recording.value === opened) end()
    if (file && mine !== newest) return void releaseFile(file.path)
    return (take.value = file)
  }

  function follow({ level }: Recording) {
    const begin = Date.now()
    levels.value = Array<number>(24).fill(0)
    every(TICK, () => {
      levels.value = [...levels.value.slice(1), level()]
      seconds.value = Math.floor((Date.now() - begin) / 1000)
      if (seconds.value >= options.maxSeconds()) end()
    })
  }

  function end() {
    isWanted = false
    stopTimers()
    if (options.isDropped()) drop()
    recording.value?.stop()
    recording.value = undefined
  }

  function drop() {
    recording.value?.cancel()
    forget()
  }

  function forget() {
    releaseFile(take.value?.path ?? '')
    take.value = undefined
    seconds.value = 0
  }

  onHide(end)
  onUnmounted(() => {
    newest++
    drop()
    end()
  })
  return { take, recording, seconds, levels, start, end }
}
