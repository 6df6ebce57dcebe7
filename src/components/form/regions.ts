import { computed, onScopeDispose, ref, shallowReactive } from 'vue'

export interface Region {
  area_id: string | number
  area_name: string
}

/** What the picker reports: names and ids of the regions that stand in its columns now. */
export interface ChosenRegion {
  label: string
  value: [number, number, number]
  /** 0 where the province has no cities. */
  cityCode: string | number
  /** The deepest region that is chosen. */
  areaCode: string | number
}

/**
 * Province, city and district as three linked columns. `ask` gives the children of a region, or nothing when it fails.
 * A column is empty from the moment that its parent moves until its own rows are here.
 */
export function useRegions(ask: (parent: string | number) => Promise<Region[] | undefined>, start: readonly number[]) {
  const columns = shallowReactive<[Region[], Region[], Region[]]>([[], [], []])
  const places = shallowReactive<[number, number, number]>([start[0] ?? 0, start[1] ?? 0, start[2] ?? 0])
  const state = ref<'waiting' | 'loading' | 'failed' | 'ready'>('waiting')
  /** The first column whose rows are missing. */
  let missing = 0
  let run = 0
  onScopeDispose(() => void run++)

  const regionAt = (column: number): Region | undefined => columns[column]?.[places[column]!]

  async function load(): Promise<void> {
    const thisRun = ++run
    state.value = 'loading'
    for (; missing < 3; missing++) {
      const parent = missing ? regionAt(missing - 1)?.area_id : 0
      if (parent === undefined) break
      const rows = await ask(parent)
      if (thisRun !== run) return
      if (!rows) {
        state.value = 'failed'
        return
      }
      columns[missing] = rows
      places[missing] = Math.max(0, Math.min(places[missing]!, rows.length - 1))
    }
    state.value = 'ready'
  }

  /** Loads what isn't here yet. */
  function open(): void {
    if (state.value === 'loading') return
    if (!columns[0].length) missing = 0
    if (missing < 3 && (state.value !== 'ready' || missing === 0)) void load()
  }

  function move(column: number, place: number): void {
    if (places[column] === place) return
    places[column] = place
    if (column === 2) return
    for (let deeper = column + 1; deeper < 3; deeper++) {
      columns[deeper] = []
      places[deeper] = 0
    }
    missing = column + 1
    void load()
  }

  const chosen = computed<ChosenRegion | undefined>(() => {
    const regions = [0, 1, 2].flatMap((column) => regionAt(column) ?? [])
    if (!regions.length) return undefined
    return {
      label: regions.map((region) => region.area_name).join(' '),
      value: [places[0], places[1], places[2]],
      cityCode: regions[1]?.area_id ?? 0,
      areaCode: regions.at(-1)!.area_id,
    }
  })

  return { columns, places, state, chosen, open, move }
}
