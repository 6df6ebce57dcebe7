/** For lists whose order nobody promises: what still waits comes first, and what is new is never the first of them. */
export const waitingFirst =
  <Row extends { at: number; id: number }>(waits: (row: Row) => boolean) =>
  (one: Row, other: Row): number =>
    Number(waits(other)) - Number(waits(one)) || one.at - other.at || one.id - other.id
