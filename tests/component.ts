import { createApp, defineComponent, h, type Component } from 'vue'
import { onTestFinished } from 'vitest'
import { setLanguage } from '@/app/store'
import { PAGE } from '@/platform/pages/hooks'
import { stack } from '@/platform/pages/stack'

/** The page on top. Covered pages stay in the document, and closed ones until they have moved away. */
export function topPage(): HTMLElement {
  const top = stack.value.at(-1)
  if (!top) return document.body
  // One that is not drawn yet shows nothing, whatever still stands around it.
  return top.scroller?.closest<HTMLElement>('.page') ?? document.createElement('div')
}

/**
 * Draws one component in Chinese, in the page on top or alone where no page is open, until the test ends.
 * Answers what its owner reaches through a template ref. Reactive props can be changed later.
 */
export function mountIn<Shown extends new (...args: never[]) => { $props: object }>(
  component: Shown,
  props: Partial<InstanceType<Shown>['$props']> = {},
): InstanceType<Shown> {
  setLanguage('zh-CN')
  const host = document.createElement('div')
  topPage().append(host)
  let shown: unknown
  const app = createApp(() =>
    h(component as Component, { ...props, ref: (instance: unknown) => (shown = instance) }),
  )
  const top = stack.value.at(-1)
  if (top) app.provide(PAGE, top)
  app.mount(host)
  onTestFinished(() => {
    app.unmount()
    host.remove()
  })
  return shown as InstanceType<Shown>
}

/** Gives what a page takes while it is set up, such as `useAsk`, as the page on top would get it. */
export function take<Taken>(use: () => Taken): Taken {
  const part = defineComponent((_, { expose }) => {
    expose({ taken: use() })
    return () => h('i')
  })
  return (mountIn(part) as unknown as { taken: Taken }).taken
}
