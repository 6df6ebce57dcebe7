import type { FunctionalComponent, VNodeArrayChildren } from 'vue'

/** One row of a list, drawn anew only when it has changed itself: not since others have arrived or a footer says something else. */
const ListRow: FunctionalComponent<{ draw?: (place: { row: unknown; index: number }) => unknown; row: unknown; index: number }> = ({ draw, row, index }) =>
  draw?.({ row, index }) as VNodeArrayChildren
ListRow.props = ['draw', 'row', 'index']

export default ListRow
