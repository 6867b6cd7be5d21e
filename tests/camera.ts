import encodeQR from 'qr'
import { onTestFinished, vi } from 'vitest'

/**
 * Gives the tests' browser a camera. `isOpen` tells whether it films now, `side` which one does. With "refused" the member
 * does not let the app use it.
 */
export function plugInCamera({ refused = false } = {}) {
  const camera = { isOpen: false, side: '' }
  const getUserMedia = ({ video }: { video: { facingMode: string } }) => {
    if (refused) return Promise.reject(new DOMException('', 'NotAllowedError'))
    camera.isOpen = true
    camera.side = video.facingMode
    return Promise.resolve({ getTracks: () => [{ stop: () => (camera.isOpen = false) }] })
  }
  Object.defineProperty(navigator, 'mediaDevices', { value: { getUserMedia }, configurable: true })
  Object.defineProperty(HTMLVideoElement.prototype, 'srcObject', {
    configurable: true,
    set(this: HTMLVideoElement) {
      queueMicrotask(() => this.dispatchEvent(new Event('loadeddata')))
    },
  })

  onTestFinished(() => {
    Reflect.deleteProperty(navigator, 'mediaDevices')
    Reflect.deleteProperty(HTMLVideoElement.prototype, 'srcObject')
  })
  return camera
}

/** Holds a QR code with this text before the camera of the tests' browser; the app has to read it off its pictures. */
export function holdCode(text: string, options?: { refused?: boolean }) {
  const rows = encodeQR(text, 'raw', { border: 4, scale: 4 })
  const data = new Uint8ClampedArray(
    rows.flat().flatMap((isDark) => [...Array(3).fill(isDark ? 0 : 255), 255]),
  )
  const context = {
    drawImage: () => undefined,
    getImageData: () => ({ data, width: rows.length, height: rows.length }),
  }
  vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(context as never)
  return plugInCamera(options)
}
