/** Samples a second: all that a voice holds, in half the size of music. */
const RATE = 24_000

/** A recording in the one format that every phone plays and every server reads; browsers each record in their own. */
export async function toWav(recording: Blob): Promise<Blob> {
  const decoder = new OfflineAudioContext(1, 1, RATE)
  const sound = await decoder.decodeAudioData(await recording.arrayBuffer())
  const samples = Int16Array.from(
    sound.getChannelData(0),
    (value) => Math.max(-1, Math.min(1, value)) * 0x7fff,
  )
  return new Blob([header(samples.byteLength), samples], { type: 'audio/wav' })
}

/** One channel of 16 bits. The words are read from their end, so "RIFF" is written "FFIR". */
function header(size: number): Uint32Array<ArrayBuffer> {
  const [riff, wave, fmt, data] = [0x46464952, 0x45564157, 0x20746d66, 0x61746164]
  return Uint32Array.of(riff, 36 + size, wave, fmt, 16, 0x0001_0001, RATE, RATE * 2, 0x0010_0002, data, size)
}
