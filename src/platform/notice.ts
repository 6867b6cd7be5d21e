import { reactive, ref, shallowReactive, toValue, type MaybeRefOrGetter } from 'vue'
import { layersOf, type Layer } from './pages/hooks'
import { pageOf } from './pages/left'
import { stack, type OpenPage } from './pages/stack'

interface Question {
  title: string
  text: string
  cancel: boolean
  answer: (confirmed: boolean) => void
}

/** Something that the member waits for. */
interface Wait {
  readonly text: string
  /** Missing for what began before the first page stood. */
  page?: OpenPage
  /** What lay over the page when it began. */
  layers: Layer[]
}

const waits = shallowReactive(new Set<Wait>())

/** What the member is told; app/frame draws it. */
export const notices = reactive({
  toast: undefined as { text: string; icon: 'none' | 'success' } | undefined,
  question: undefined as Question | undefined,
  /** Over the page on top; tests look there. */
  get loading() {
    return loading.over(stack.value.at(-1))
  },
})

let toastTimer: ReturnType<typeof setTimeout> | undefined

/** A Chinese character takes a reader as long as three letters. */
const readingTime = (text: string) => Math.max(1500, text.replace(/[\u2e80-\uffff]/g, '***').length * 45)

/**
 * One toast at a time: a later one replaces it, and it outlives a change of page. It stays until it can have been read: it may
 * be all that tells why a live does not begin.
 */
export function toast(
  text: string,
  { icon = 'none' as 'none' | 'success', ms = readingTime(text) } = {},
): void {
  clearTimeout(toastTimer)
  notices.toast = text ? { text, icon } : undefined
  toastTimer = setTimeout(() => (notices.toast = undefined), ms)
}

/**
 * The indicator lies over the page that was on top when the task began, until the last of its tasks has ended or the
 * page is left. It keeps all taps away but those that lead out.
 */
export const loading = {
  /** Who aborts `givenUp` does not wait any longer, whatever becomes of the task. */
  async during<T>(task: Promise<T>, text: MaybeRefOrGetter<string> = '', givenUp?: AbortSignal): Promise<T> {
    const page = pageOf(givenUp)
    const wait: Wait = {
      get text() {
        return toValue(text)
      },
      page,
      layers: layersOf(page),
    }
    waits.add(wait)
    givenUp?.addEventListener('abort', () => waits.delete(wait))
    try {
      return await task
    } finally {
      waits.delete(wait)
    }
  },
  /** The same for a long task, which tells how far it is. */
  following<T>(
    begin: (onProgress: (percent: number) => void) => Promise<T>,
    givenUp?: AbortSignal,
  ): Promise<T> {
    const reached = ref(0)
    return loading.during(
      begin((percent) => (reached.value = percent)),
      () => `${reached.value}%`,
      givenUp,
    )
  },
  over(page?: OpenPage): Wait | undefined {
    const top = layersOf(page).at(-1)
    return [...waits]
      .filter((wait) => !wait.page || wait.page === page)
      .filter(({ layers }) => !top || layers.includes(top))
      .at(-1)
  },
  /** Ends it on every page, whatever still runs. */
  hide(): void {
    waits.clear()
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
