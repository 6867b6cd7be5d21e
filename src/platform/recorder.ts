import { localFile } from './files'
import { ask } from './permissions'
import type { PickedFile } from './pickers'
import { getStorageValue, removeStorageValue, setStorageValue } from './storage'
import { toWav } from './wav'

export interface Recording {
  /**
   * Comes when the recording has ended: by `stop`, or because a call has taken the microphone. Nothing after `cancel`,
   * or when there was no time to hear anything.
   */
  readonly file: Promise<PickedFile | undefined>
  /** How loud it is now, from 0 to 1. */
  level: () => number
  stop: () => void
  cancel: () => void
}

/** No web view tells whether the system is going to ask; it does until the member has agreed. */
const ALLOWED = 'microphoneAllowed'

/** Records the member's voice. Answers "refused" without the permission, and nothing where no microphone can be had. */
export async function startRecording(): Promise<Recording | 'refused' | undefined> {
  try {
    return record(await openMicrophone())
  } catch (error) {
    if ((error as DOMException).name !== 'NotAllowedError') return
    removeStorageValue(ALLOWED)
    return 'refused'
  }
}

async function openMicrophone(): Promise<MediaStream> {
  const open = () => navigator.mediaDevices.getUserMedia({ audio: { channelCount: 1 } })
  if (getStorageValue(ALLOWED)) return open()
  const stream = await ask(['android.permission.RECORD_AUDIO'], open)
  setStorageValue(ALLOWED, true)
  return stream
}

function record(stream: MediaStream): Recording {
  const recorder = new MediaRecorder(stream)
  const ear = listenTo(stream)
  const parts: Blob[] = []
  let isKept = true
  const file = new Promise<PickedFile | undefined>((resolve) => {
    recorder.ondataavailable = ({ data }) => parts.push(data)
    recorder.onstop = () => {
      for (const track of stream.getTracks()) track.stop()
      ear.close()
      resolve(isKept ? asFile(new Blob(parts, { type: recorder.mimeType })) : undefined)
    }
  })
  recorder.start()
  const stop = () => {
    if (recorder.state !== 'inactive') recorder.stop()
  }
  return {
    file,
    level: ear.level,
    stop,
    cancel() {
      isKept = false
      stop()
    },
  }
}

async function asFile(recording: Blob): Promise<PickedFile | undefined> {
  const sound = await toWav(recording).catch((error: unknown) => console.warn('Nothing was recorded', error))
  if (!sound) return
  const name = `${Date.now()}.wav`
  return { path: localFile(sound, name), name, isOnlyHere: true }
}

function listenTo(stream: MediaStream) {
  const context = new AudioContext()
  const ear = context.createAnalyser()
  context.createMediaStreamSource(stream).connect(ear)
  const wave = new Uint8Array(ear.fftSize)
  return {
    level() {
      ear.getByteTimeDomainData(wave)
      // Speech uses little of the range, and ears don't hear in proportion either.
      return Math.sqrt(Math.max(128, ...wave) / 128 - 1)
    },
    close: () => void context.close(),
  }
}
