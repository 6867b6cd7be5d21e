import type { Page } from 'playwright-core'
import encodeQR from 'qr'

/** Holds a QR code with this text before the camera of a browser, until its page is loaded anew. */
export async function holdCode(page: Page, text: string): Promise<void> {
  const rows = encodeQR(text, 'raw', { border: 4, scale: 6 })
  await page.evaluate((code) => {
    const canvas = document.createElement('canvas')
    const [width, height] = [(canvas.width = 720), (canvas.height = 1280)]
    const context = canvas.getContext('2d')!
    context.fillStyle = '#b9a48f'
    context.fillRect(0, 0, width, height)
    const [left, top] = [(width - code.length) / 2, height * 0.45 - code.length / 2]
    code.forEach((row, y) =>
      row.forEach((isDark, x) => {
        context.fillStyle = isDark ? '#222' : '#fff'
        context.fillRect(left + x, top + y, 1, 1)
      }),
    )
    navigator.mediaDevices.getUserMedia = () => {
      const stream = canvas.captureStream()
      // A canvas gives a picture each time that something is drawn.
      const drawing = setInterval(() => {
        if (stream.active) context.fillRect(0, 0, 1, 1)
        else clearInterval(drawing)
      }, 100)
      return Promise.resolve(stream)
    }
  }, rows)
}
