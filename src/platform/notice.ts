import { reactive } from 'vue'

interface Question {
  title: string
  text: string
  cancel: boolean
  answer: (confirmed: boolean) => void
}

/** What app/Notices.vue draws above every page. */
export const notices = reactive({
  toast: undefined as { text: string; icon: 'none' | 'success' } | undefined,
  loading: undefined as { text: string } | undefined,
  question: undefined as Question | undefined,
})

let toastTimer: ReturnType<typeof setTimeout> | undefined

/** One toast at a time: a later one replaces it, and it outlives a change of page. */
export function toast(text: string, { icon = 'none' as 'none' | 'success', ms = 1500 } = {}): void {
  clearTimeout(toastTimer)
  notices.toast = text ? { text, icon } : undefined
  toastTimer = setTimeout(() => (notices.toast = undefined), ms)
}

/** One indicator for the whole app, not counted: any `hide` removes it. */
export const loading = {
  show(text = ''): void {
    notices.loading = { text }
  },
  hide(): void {
    notices.loading = undefined
  },
}

/** Dismissing counts as a refusal. */
export function confirm({ title = '', text = '', cancel = true }): Promise<boolean> {
  notices.question?.answer(false)
  return new Promise((resolve) => {
    notices.question = {
      title,
      text,
      cancel,
      answer: (confirmed) => {
        notices.question = undefined
        resolve(confirmed)
      },
    }
  })
}
