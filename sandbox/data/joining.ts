/** What members choose from who apply for a store. Prices are those of a year. */
export const storeGrades = [
  { id: 1, name: '体验店铺', price: 0 },
  { id: 2, name: '标准店铺', price: 98_000 },
  { id: 3, name: '旗舰店铺', price: 298_000 },
]

export const storeYears = [1, 2, 3]
