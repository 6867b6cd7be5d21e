import { expect, it, vi } from 'vitest'
import { createApp, defineComponent, h } from 'vue'
import { useScreenOn } from './screenOn'

function show() {
  const part = defineComponent(() => {
    useScreenOn()
    return () => h('i')
  })
  const app = createApp(part)
  app.mount(document.createElement('div'))
  return app
}

it('keeps the screen on until the last one that wants it is gone, also after a look at another app', async () => {
  const lights = new Set<object>()
  const request = () => {
    const lock = {
      released: false,
      release: () => {
        lock.released = true
        lights.delete(lock)
        return Promise.resolve()
      },
    }
    lights.add(lock)
    return Promise.resolve(lock)
  }
  Object.defineProperty(navigator, 'wakeLock', { value: { request }, configurable: true })

  const [first, second] = [show(), show()]
  first.unmount()
  await vi.waitFor(() => expect(lights.size).toBe(1))
  // The browser takes it back when the member goes to another app.
  for (const lock of lights) await (lock as { release: () => Promise<void> }).release()
  document.dispatchEvent(new Event('visibilitychange'))
  await vi.waitFor(() => expect(lights.size).toBe(1))
  second.unmount()
  await vi.waitFor(() => expect(lights.size).toBe(0))
})
