import { watch, type Ref } from 'vue'

/** Gives the signal that ends when a sheet is closed: who closes it has thought better of what was begun there. */
export function useWhileOpen(isOpen: Ref<boolean>): () => AbortSignal {
  let end = new AbortController()
  watch(isOpen, () => {
    end.abort()
    end = new AbortController()
  })
  return () => end.signal
}
