import { computed, ref, watch } from 'vue'
import { LANMSG } from '@/app/store'
import type { Draft } from '@/common/js/draft'
import { useLoaded } from '@/common/js/loaded'
import { readDate } from '@/common/js/util'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import { onShow } from '@/platform/pages'
import { ChargeType, TypeClassKind, type DigitalPerson, type TypeClass } from '@/types/creation'
import type { DigitalVideo } from '@/types/video'

/** Stands for the member's own figures among the categories. */
export const OWN_FIGURES = -1

/** The figures to choose from, one category at a time. It begins with the category of the record's figure. */
export function useFigures(draft: Draft<DigitalVideo>) {
  const categories = useLoaded<TypeClass[]>([], (options) =>
    SERVICE.GETREQUEST(API.video.typeClass(TypeClassKind.figures), {}, options),
  )
  const tabs = computed(() => [
    ...(categories.data ?? []).map(({ id, typeName }) => ({ value: id, text: typeName })),
    { value: OWN_FIGURES, text: LANMSG.videoPage.makeVideoPeopleCustom },
  ])

  const tab = ref<number>()
  /** Those of the tab before stay until the new ones have come, so each list knows its category. */
  const figures = useLoaded<{ type?: number; rows: DigitalPerson[] }>({ rows: [] }, async (options) => {
    const type = tab.value
    const { customList, list } = API.video.people
    const path = type === undefined || type === OWN_FIGURES ? customList : list(type)
    const reply = await SERVICE.GETREQUEST<DigitalPerson[]>(path, {}, options)
    return reply && { ...reply, data: { type, rows: reply.data ?? [] } }
  })

  async function openTab(value: number) {
    tab.value = value
    await figures.load()
    // What did not come is not shown as open.
    if (figures.failure && figures.data) tab.value = figures.data.type
  }

  watch(
    () => draft.data && categories.data && tab.value === undefined,
    (isReady) => {
      if (!isReady) return
      const found = tabs.value.find(({ value }) => value === draft.data?.peopleType) ?? tabs.value[0]
      if (found) void openTab(found.value)
    },
  )

  onShow(() => {
    void categories.load()
    if (tab.value !== undefined) void figures.load()
  })

  /** Figures are asked for once it is known which. */
  const missing = () =>
    [draft, categories, ...(tab.value === undefined ? [] : [figures])].filter(({ data }) => !data)

  return {
    tabs,
    tab,
    figures,
    openTab,
    failure: computed(() => missing().find(({ failure }) => failure)?.failure),
    retry: () => missing().forEach(({ load }) => void load()),
  }
}

/** What a figure costs, in a word, at that time. A right that was bought counts until it ends. */
export function chargeText({ feeConfig, expireTime }: DigitalPerson, now: number): string | undefined {
  const { free, members, timed, single } = ChargeType
  const isOver = Number(readDate(expireTime)) < now
  const bought = isOver ? LANMSG.feeConfig4 : LANMSG.feeConfig3
  const texts = { [free]: LANMSG.feeConfig1, [members]: LANMSG.feeConfig2, [timed]: bought, [single]: bought }
  return feeConfig && texts[feeConfig.chargeType]
}
