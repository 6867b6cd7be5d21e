import { expect, vi } from 'vitest'
import { MakingType } from '@/types/video'
import { fill, see, tap } from './app'

/**
 * Gives the browser of this test a microphone, which it lacks. `answer` is what the phone does when the app asks for it, and
 * `isOpen` tells whether it listens now.
 */
export function plugInMicrophone(answer: () => Promise<unknown> = () => Promise.resolve()) {
  const microphone = { isOpen: false }
  const stream = { getTracks: () => [{ stop: () => (microphone.isOpen = false) }] }
  const getUserMedia = async () => {
    await answer()
    microphone.isOpen = true
    return stream
  }
  Object.defineProperty(navigator, 'mediaDevices', { value: { getUserMedia }, configurable: true })

  vi.stubGlobal(
    'MediaRecorder',
    class {
      state = 'inactive'
      mimeType = 'audio/webm'
      ondataavailable?: (event: { data: Blob }) => void
      onstop?: () => void
      start() {
        this.state = 'recording'
      }
      stop() {
        this.state = 'inactive'
        setTimeout(() => {
          this.ondataavailable?.({ data: new Blob(['hello']) })
          this.onstop?.()
        })
      }
    },
  )
  vi.stubGlobal(
    'AudioContext',
    class {
      createAnalyser = () => ({ fftSize: 1, getByteTimeDomainData: (wave: Uint8Array) => wave.fill(192) })
      createMediaStreamSource = () => ({ connect: () => undefined })
      close = () => Promise.resolve()
    },
  )
  vi.stubGlobal(
    'OfflineAudioContext',
    class {
      decodeAudioData = () => Promise.resolve({ getChannelData: () => Float32Array.of(0, 0.5, -1) })
    },
  )
  return microphone
}

/** Holds the button of the recorder, and lets go of it once it listens. */
export async function record() {
  const button = (await see('按住说话')).previousElementSibling!
  const finger = (type: string) => button.dispatchEvent(new PointerEvent(type, { isPrimary: true }))
  finger('pointerdown')
  await see('松手保存，上移取消')
  finger('pointerup')
}

/** Goes on with what was recorded, as a voice of this name. */
export async function saveVoiceAs(name: string) {
  await tap('下一步')
  await fill('请输入名字', name)
  await tap('确定')
}

/** What the record of a video or a task has of it then. */
export const voiceNamed = (timbreName: string) => ({
  timbreMaking: MakingType.own,
  timbreMakingSource: expect.stringMatching(/\/files\/.*\.wav$/) as string,
  timbreName,
})
