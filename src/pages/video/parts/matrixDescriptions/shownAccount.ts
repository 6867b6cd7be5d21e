import { computed, watchEffect } from 'vue'
import { useUnsaved } from '@/common/js/unsaved'

/**
 * The place of the account that a page shows, which outlives a reload. It is the same account in whatever order the server
 * lists them, or the next letter would go to another one.
 */
export function useShownAccount(of: unknown[], accounts: () => readonly { id: number }[] | undefined) {
  const { form } = useUnsaved([...of, 'shown'], { id: 0 })
  const shown = computed({
    get: () => Math.max(0, accounts()?.findIndex(({ id }) => id === form.id) ?? 0),
    set: (place) => (form.id = accounts()?.[place]?.id ?? form.id),
  })
  // Also the one that the page begins with.
  watchEffect(() => (shown.value = shown.value))
  return shown
}
