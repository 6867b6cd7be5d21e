import { computed, reactive, ref, watch } from 'vue'
import { LANMSG } from '@/app/store'
import { useLoaded } from '@/common/js/loaded'
import { useTabLists } from '@/common/js/tabLists'
import { loadCustomTimbres, loadTimbres, loadTypeClass } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { CallOptions } from '@/config/service/reply'
import { onEachShow } from '@/platform/pages'
import { TypeClassKind, type Timbre, type TypeClass } from '@/types/creation'

/** The tabs beside the server's categories, of which a record may name one in the same way. */
const VoiceTab = { recent: -2, own: -1 } as const

function loadVoices(tab: number, options: CallOptions) {
  if (tab === VoiceTab.recent)
    return SERVICE.GETREQUEST<Timbre[]>(API.video.matrix.historyTimbre, {}, options)
  return tab === VoiceTab.own ? loadCustomTimbres(options) : loadTimbres(tab, options)
}

/** The voices to choose from, in tabs; they come anew each time the page is shown. `VoiceTiles` draws them. */
export function useVoices() {
  const voices = useTabLists(loadVoices)
  const recent = voices.listOf(VoiceTab.recent)
  const categories = useLoaded<TypeClass[]>([], (options) => loadTypeClass(TypeClassKind.voices, options))
  const tabs = computed(() => {
    if (!recent.data || !categories.data) return
    const { timbreTabsItem1, timbreTabsItem2 } = LANMSG.videoPage
    return [
      ...(recent.data.length ? [{ value: VoiceTab.recent, text: timbreTabsItem1 }] : []),
      ...categories.data.map(({ id, typeName }) => ({ value: id, text: typeName })),
      { value: VoiceTab.own, text: timbreTabsItem2 },
    ]
  })

  const first = ref<{ tab?: number }>()
  watch([first, tabs], () => {
    if (first.value && tabs.value && voices.tab === undefined)
      voices.open(first.value.tab ?? tabs.value[0]!.value)
  })

  function load() {
    void categories.load()
    for (const list of new Set([recent, voices.list])) void list?.load()
  }
  onEachShow(load)

  return reactive({
    tabs,
    tab: computed(() => voices.tab),
    isOwn: computed(() => voices.tab === VoiceTab.own),
    /** The voices of the open tab. */
    list: computed(() => voices.list),
    failure: computed(() => (tabs.value ? undefined : (recent.failure ?? categories.failure))),
    load,
    open: voices.open,
    /** Says which tab to begin with, as soon as that is known: the first one unless a record names one, which 0 does not. */
    begin: (saved?: number) => (first.value ??= { tab: saved || undefined }),
  })
}
