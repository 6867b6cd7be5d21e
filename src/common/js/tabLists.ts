import { computed, reactive, ref } from 'vue'
import type { CallOptions } from '@/config/service/reply'
import type { ReplyEnvelope } from '@/types/reply'
import { useLoaded, type Loaded } from './loaded'

/**
 * Lists in tabs. Each tab has its own, which it shows at once when it is opened again, so that a late answer never stands
 * beneath another one.
 */
export function useTabLists<Row>(
  ask: (tab: number, options: CallOptions) => Promise<ReplyEnvelope<Row[]> | undefined>,
  /** As `useLoaded` takes them. */
  more?: { keeps: boolean },
) {
  const lists = new Map<number, Loaded<Row[]>>()
  function listOf(tab: number): Loaded<Row[]> {
    const list = lists.get(tab) ?? useLoaded<Row[]>([], (options) => ask(tab, options), more)
    lists.set(tab, list)
    return list
  }

  const tab = ref<number>()
  const list = computed(() => (tab.value === undefined ? undefined : listOf(tab.value)))

  return reactive({
    /** The open tab; none until the page knows with which to begin. */
    tab,
    list,
    listOf,
    open(value: number) {
      tab.value = value
      if (!listOf(value).data) void listOf(value).load()
    },
  })
}
