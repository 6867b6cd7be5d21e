import { BlobSource, EncodedPacketSink, Input, MP4, QTFF } from 'mediabunny'

/** When each frame of a video begins, in seconds. A file of its own, so that members load only this much of the library. */
export async function frameTimes(file: Blob): Promise<number[]> {
  const input = new Input({ source: new BlobSource(file), formats: [MP4, QTFF] })
  const track = await input.getPrimaryVideoTrack()
  if (!track) throw { errMsg: 'The file has no pictures' }
  const times: number[] = []
  const packets = new EncodedPacketSink(track).packets(undefined, undefined, { metadataOnly: true })
  for await (const { timestamp } of packets) times.push(timestamp)
  // They lie in the order in which they are decoded.
  return times.sort((one, other) => one - other)
}
