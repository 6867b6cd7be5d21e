import { ActionSheet } from 'vant'
import { createApp, h, ref } from 'vue'
import { systemText } from './locale'
import { closeOnBack } from './pages'
import type { MediaSource } from './pickers'

/** Lets the member choose where a picture or video comes from; nothing when the sheet is dismissed. */
export function chooseSource(from: MediaSource[]): Promise<MediaSource | undefined> {
  const host = document.body.appendChild(document.createElement('div'))
  const show = ref(true)
  return new Promise((resolve) => {
    const close = (source?: MediaSource) => {
      show.value = false
      resolve(source)
    }
    const setup = () => {
      closeOnBack(show, close)
      return () =>
        h(ActionSheet, {
          show: show.value,
          actions: from.map((source) => ({ name: systemText(source) })),
          cancelText: systemText('cancel'),
          onSelect: (_action: unknown, index: number) => close(from[index]),
          'onUpdate:show': () => close(),
          onClosed: () => {
            app.unmount()
            host.remove()
          },
        })
    }
    const app = createApp({ setup })
    app.mount(host)
  })
}
