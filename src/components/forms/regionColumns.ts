import { reactive } from 'vue'
import { failureOf, inPlace, type Failure } from '@/common/js/loaded'
import { API } from '@/config/api'
import { SERVICE } from '@/config/service'
import type { AreaInfo, PickedRegion } from '@/types/area'

export type RegionColumns = ReturnType<typeof createRegionColumns>

/**
 * The provinces of a country, the cities of the one chosen and the districts of the one chosen there. Turning a column
 * empties those to its right until what belongs there has come: a parcel must not go to a city of another province.
 */
export function createRegionColumns(country: AreaInfo) {
  /** Only the newest turn fills the columns. */
  let turns = 0

  const regions = reactive({
    columns: [[], [], []] as AreaInfo[][],
    /** Where each column stands. */
    places: [0, 0, 0],
    isLoading: false,
    failure: undefined as Failure | undefined,
    /** One of each column that has any. */
    get chosen(): (AreaInfo | undefined)[] {
      return this.columns.map((column, at) => column[this.places[at] ?? 0])
    },
    load: () => fill(regions.columns.findIndex((column) => !column.length)),
    async turn(column: number, place: number): Promise<void> {
      if (regions.places[column] === place) return
      regions.places[column] = place
      await fill(column + 1)
    },
    /** Nothing as long as a column is missing. */
    pick,
  })

  async function fill(from: number): Promise<void> {
    if (!regions.columns[from]) return
    const turn = ++turns
    for (let at = from; at < regions.columns.length; at++) regions.columns[at] = []
    regions.failure = undefined
    regions.isLoading = true
    for (let at = from; at < regions.columns.length; at++) {
      const parent = at ? regions.chosen[at - 1] : country
      if (!parent) break
      const { code, id } = parent
      const reply = await SERVICE.POSTREQUEST<AreaInfo[]>(
        API.common.getCommonAreaInfo,
        { code, id },
        inPlace(false),
      )
      if (turn !== turns) return
      regions.failure = failureOf(reply)
      if (regions.failure) break
      regions.columns[at] = reply?.data ?? []
      // A shorter column has nothing there.
      if (!regions.chosen[at]) regions.places[at] = 0
    }
    regions.isLoading = false
  }

  function pick(): PickedRegion | undefined {
    const [state, city, district] = regions.chosen
    if (!state || regions.isLoading || regions.failure) return
    return {
      state: state.id,
      city: city?.id ?? '',
      district: district?.id ?? '',
      line: [country, state, city, district].map((region) => region?.name ?? '').join(),
    }
  }

  return regions
}
