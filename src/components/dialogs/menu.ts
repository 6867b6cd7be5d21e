import { ref, watch, type Ref } from 'vue'
import { closeOnBack } from '@/platform/pages'

/**
 * Whether the kit's popover that hangs from this button is open. Besides the button, the system's back closes it, and a
 * tap beside it, which then does nothing else. A swipe closes it too and scrolls the page.
 */
export function useMenu(button: Readonly<Ref<HTMLElement | null>>): Ref<boolean> {
  const isOpen = ref(false)
  const close = () => (isOpen.value = false)
  closeOnBack(isOpen, close)
  watch(isOpen, (open, _, onCleanup) => {
    if (!open) return
    addEventListener('pointerdown', heed, true)
    onCleanup(() => removeEventListener('pointerdown', heed, true))
  })

  function heed({ target }: PointerEvent) {
    const touched = target as Element
    if (button.value?.contains(touched) || touched.closest('.van-popover')) return
    // The kit closes the popover now, long before a tap has ended.
    const over = new AbortController()
    const options = { capture: true, signal: over.signal }
    addEventListener('pointerdown', () => over.abort(), options)
    addEventListener(
      'click',
      (click) => {
        click.stopPropagation()
        click.preventDefault()
        close()
        over.abort()
      },
      options,
    )
  }
  return isOpen
}
