import { digestOf } from './digest'

self.onmessage = ({ data: file }: MessageEvent<Blob>) => {
  void digestOf(file).then(
    (digest) => self.postMessage({ digest }),
    () => self.postMessage({}),
  )
}
