import encodeQR from 'qr'
import { onTestFinished, vi } from 'vitest'

/**
 * Gives the tests' browser a camera that sees a QR code with this text, which the app has to read off its pictures.
 * `isOpen` tells whether it films now. With "refused" the member does not let the app use it.
 */
export function holdCode(text: string, { refused = false } = {}) {
  const camera = { isOpen: false }
  const stream = { getTracks: () => [{ stop: () => (camera.isOpen = false) }] }
  const getUserMedia = () => {
    if (refused) return Promise.reject(new DOMException('', 'NotAllowedError'))
    camera.isOpen = true
    return Promise.resolve(stream)
  }
  Object.defineProperty(navigator, 'mediaDevices', { value: { getUserMedia }, configurable: true })
  Object.defineProperty(HTMLVideoElement.prototype, 'srcObject', {
    configurable: true,
    set(this: HTMLVideoElement) {
      queueMicrotask(() => this.dispatchEvent(new Event('loadeddata')))
    },
  })

  const rows = encodeQR(text, 'raw', { border: 4, scale: 4 })
  const data = new Uint8ClampedArray(
    rows.flat().flatMap((isDark) => [...Array(3).fill(isDark ? 0 : 255), 255]),
  )
  const context = {
    drawImage: () => undefined,
    getImageData: () => ({ data, width: rows.length, height: rows.length }),
  }
  const drawing = vi.spyOn(HTMLCanvasElement.prototype, 'getContext').mockReturnValue(context as never)
  onTestFinished(() => {
    drawing.mockRestore()
    Reflect.deleteProperty(navigator, 'mediaDevices')
    Reflect.deleteProperty(HTMLVideoElement.prototype, 'srcObject')
  })
  return camera
}
