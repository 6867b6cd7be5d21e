import { inject, nextTick, onUnmounted, shallowReactive, watch, type InjectionKey, type Ref } from 'vue'
import { ignoreDoubleTap } from '../doubleTap'
import { leaveField, stack, type OpenPage, type PageHooks } from './stack'

export const PAGE: InjectionKey<OpenPage> = Symbol('page')

/** The page that a component stands in; a route can be open twice, so ids and handles belong to one page. */
export function usePage(): OpenPage {
  const page = inject(PAGE)
  if (!page) throw new Error('This component stands in no page')
  return page
}

function hook<Name extends keyof PageHooks>(name: Name) {
  return (callback: PageHooks[Name]): void => {
    const list = usePage().hooks[name]
    list.add(callback)
    onUnmounted(() => list.delete(callback))
  }
}

/** Once, before the page is drawn; for the page itself, not for its parts. */
export const onLoad = hook('load')
/** Each time the page comes into view: opened, uncovered, or the app brought to the front. */
export const onShow = hook('show')

/** For a part that may be placed when its page stands already: at once then, and each time the page comes into view. */
export function onEachShow(callback: () => unknown): void {
  onShow(callback)
  if (usePage().ready) callback()
}

/** Each time the page is covered or the app leaves the front. */
export const onHide = hook('hide')
/** Once, whichever way the page is closed. */
export const onUnload = hook('unload')
export const onPullDown = hook('pullDown')
export const onScroll = hook('scroll')
/** Answering true holds the page open. */
export const onBack = hook('back')
/** For what would be lost with the page, when it is not the page's own way that closes it. */
export const onClose = hook('close')

/**
 * The member's way back, by the phone's key or the arrow of the bar, leads where `leave` says; `back` of the page's own
 * code does not. Gives it for a bar that the page draws itself.
 */
export function useWayBack(leave: () => unknown): () => void {
  onBack(({ from }) => {
    if (from === 'user') leave()
    return from === 'user'
  })
  return () => void leave()
}

export interface Layer {
  close: () => void
  /** Missing for what lies above every page. */
  page?: OpenPage
  /** It stands beside the contents of its page, not among them. */
  isPopup?: boolean
  /** On a keyboard Escape is the same as the system's back. */
  hasEscape?: boolean
}
const layers = shallowReactive(new Set<Layer>())

/** What had the keys before each of the layers that follow one another. */
let openers: HTMLElement[] = []

/**
 * The system's back closes the layer on top (a popup, a menu, a full-screen player) before it closes a page. One that has just
 * opened takes no tap yet. Keys and screen readers go on in a `popup`, unless a field of it has them, and reach nothing
 * beneath it. Once a layer has closed they go on where they were.
 */
export function closeOnBack(
  isOpen: Readonly<Ref<boolean>>,
  close: () => void,
  popup?: () => HTMLElement | null | undefined,
): Layer {
  const layer = Object.assign(catchBack(isOpen, close, popup !== undefined), { hasEscape: true })
  const { page } = layer

  async function opened() {
    // The member writes on another page.
    if (page && page !== stack.value.at(-1)) return
    const opener = document.activeElement as HTMLElement
    openers = opener.closest('[role=dialog]') ? [...openers, opener] : [opener]
    leaveField()
    if (page?.shown !== false) ignoreDoubleTap()
    await nextTick()
    const box = popup?.()
    if (!box?.contains(document.activeElement)) box?.focus({ preventScroll: true })
  }

  async function closed() {
    const last = document.activeElement
    await nextTick()
    if (document.activeElement !== last || page?.shown === false) return
    // The last that is still in reach has them in the end. In a field the phone's keyboard would open.
    for (const opener of openers)
      if (!opener.matches('input, textarea, [contenteditable]')) opener.focus({ preventScroll: true })
  }

  watch(isOpen, (open) => void (open ? opened() : closed()), { flush: 'sync' })
  if (isOpen.value) void opened()
  onUnmounted(() => isOpen.value && void closed())
  return layer
}

/** Takes the system's back before the pages do, as long as something is open. */
export function catchBack(isOpen: Readonly<Ref<boolean>>, close: () => void, isPopup = false): Layer {
  const layer = { close, page: inject(PAGE, undefined), isPopup }
  const follow = (open: boolean) => (open ? layers.add(layer) : layers.delete(layer))
  watch(isOpen, follow, { immediate: true, flush: 'sync' })
  onUnmounted(() => follow(false))
  return layer
}

/** What lies over a page, the top one last. */
export function layersOf(page?: OpenPage): Layer[] {
  return [...layers].filter((layer) => layer.page === page)
}

/** A page does not move beneath what lies over it. */
export function hasLayer(page: OpenPage): boolean {
  return layersOf(page).length > 0
}

/** Whether a popup keeps keys and screen readers from the contents of its page, or from another `popup`. */
export function isBeneathPopup(page?: OpenPage, popup?: Layer): boolean {
  const top = layersOf(page)
    .filter(({ isPopup }) => isPopup)
    .at(-1)
  return top !== undefined && top !== popup
}

/** The layer that the system's back closes next. Layers of a covered page wait for their page. */
export function topLayer(): Layer | undefined {
  return [...layers].filter(({ page }) => page?.shown !== false).at(-1)
}

addEventListener('keydown', ({ key, isComposing }) => {
  const top = topLayer()
  if (key === 'Escape' && !isComposing && top?.hasEscape) top.close()
})
