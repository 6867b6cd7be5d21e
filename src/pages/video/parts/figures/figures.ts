import { computed, reactive, watch } from 'vue'
import { LANMSG } from '@/app/store'
import type { Draft } from '@/common/js/draft'
import { useLoaded } from '@/common/js/loaded'
import { useTabLists } from '@/common/js/tabLists'
import { loadCustomPeople, loadPeople, loadTypeClass, readDate } from '@/common/js/util'
import { onShow } from '@/platform/pages'
import { ChargeType, TypeClassKind, type DigitalPerson, type TypeClass } from '@/types/creation'

/** Stands for the member's own figures among the categories. */
export const OWN_FIGURES = -1

/** The figures to choose from, in tabs. It begins with the category of the record's figure. */
export function useFigures(draft: Pick<Draft<{ peopleType?: number }>, 'data'>) {
  const figures = useTabLists<DigitalPerson>((tab, options) =>
    tab === OWN_FIGURES ? loadCustomPeople(options) : loadPeople(tab, options),
  )
  const categories = useLoaded<TypeClass[]>([], (options) => loadTypeClass(TypeClassKind.figures, options))
  const tabs = computed(
    () =>
      categories.data && [
        ...categories.data.map(({ id, typeName }) => ({ value: id, text: typeName })),
        { value: OWN_FIGURES, text: LANMSG.videoPage.makeVideoPeopleCustom },
      ],
  )

  watch([() => draft.data, tabs], ([record, offered]) => {
    if (!record || !offered || figures.tab !== undefined) return
    const saved = offered.find(({ value }) => value === record.peopleType)
    figures.open((saved ?? offered[0]!).value)
  })

  function load() {
    void categories.load()
    void figures.list?.load()
  }
  onShow(load)

  return reactive({
    tabs,
    tab: computed(() => figures.tab),
    /** The figures of the open tab. */
    list: computed(() => figures.list),
    failure: computed(() =>
      tabs.value && figures.list?.data ? undefined : (categories.failure ?? figures.list?.failure),
    ),
    load,
    open: figures.open,
  })
}

export type Figures = ReturnType<typeof useFigures>

/** What a figure costs, in a word, at that time. A right that was bought counts until it ends. */
export function chargeText({ feeConfig, expireTime }: DigitalPerson, now: number): string | undefined {
  const { free, members, timed, single } = ChargeType
  const isOver = Number(readDate(expireTime)) < now
  const bought = isOver ? LANMSG.feeConfig4 : LANMSG.feeConfig3
  const texts = { [free]: LANMSG.feeConfig1, [members]: LANMSG.feeConfig2, [timed]: bought, [single]: bought }
  return feeConfig && texts[feeConfig.chargeType]
}
