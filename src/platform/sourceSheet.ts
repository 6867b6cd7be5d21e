import { createApp, h, ref } from 'vue'
import OptionSheet from '@/components/dialogs/OptionSheet.vue'
import { systemText } from './locale'
import type { MediaSource } from './pickers'

/** Lets the member choose where a picture or video comes from; nothing when the sheet is dismissed, or its page left. */
export function chooseSource(from: MediaSource[], left: AbortSignal): Promise<MediaSource | undefined> {
  const host = document.body.appendChild(document.createElement('div'))
  const show = ref(true)
  return new Promise((resolve) => {
    const close = (source?: MediaSource) => {
      show.value = false
      resolve(source)
    }
    left.addEventListener('abort', () => close())
    const options = from.map((source) => ({
      text: systemText(source),
      do: () => close(source),
      staysOpen: true,
    }))
    const app = createApp(() =>
      h(OptionSheet, {
        show: show.value,
        options,
        'onUpdate:show': () => close(),
        onClosed: () => {
          app.unmount()
          host.remove()
        },
      }),
    )
    app.mount(host)
  })
}
