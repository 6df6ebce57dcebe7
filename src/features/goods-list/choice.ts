import type { FormFields } from '@/common/app'

export const sortNames = {
  usual: '综合排序',
  dearest: '价格从高到低',
  cheapest: '价格从低到高',
  popular: '人气排序',
  sold: '销量优先',
} as const

export type Sort = keyof typeof sortNames

/** The numbers by which an action knows what to sort by. */
export interface SortKeys {
  sold: string
  price: string
  popular: string
}

/** Of `goods/goods_list`. */
export const catalogueSortKeys: SortKeys = { sold: '1', popular: '2', price: '3' }
/** Of the stores' own lists, the micro-shop's too. */
export const storeSortKeys: SortKeys = { price: '2', sold: '3', popular: '5' }

/** What the filter panel holds. */
export interface Choice {
  priceFrom: string
  priceTo: string
  areaId: number
  /** Names of the switches that are on, as the request calls them. */
  switches: string[]
  /** Ids of the service promises that are marked, in the order of their list. */
  promises: string[]
  /** The promises as last confirmed. */
  ci: string
}

export const noChoice = (): Choice => ({ priceFrom: '', priceTo: '', areaId: 0, switches: [], promises: [], ci: '' })

export function sortFields(sort: Sort, keys: SortKeys): FormFields {
  if (sort === 'usual') return {}
  const key = sort === 'sold' || sort === 'popular' ? keys[sort] : keys.price
  return { key, order: sort === 'cheapest' ? '1' : '2' }
}

/** Only what is chosen is sent; prices only both together. */
export function choiceFields(choice: Choice): FormFields {
  const { priceFrom, priceTo, areaId, switches, ci } = choice
  return {
    ...(Number(priceFrom) > 0 && Number(priceTo) > 0 ? { price_from: priceFrom, price_to: priceTo } : {}),
    ...(areaId > 0 ? { area_id: areaId } : {}),
    ...Object.fromEntries(switches.map((name) => [name, 1])),
    ...(ci ? { ci } : {}),
  }
}

/** Takes prices back that can't stand, and says why; empty when all is well. */
export function checkPrices(choice: Choice): string {
  if (!choice.priceFrom) {
    choice.priceTo = ''
  } else if (!(Number(choice.priceFrom) > 0)) {
    choice.priceFrom = choice.priceTo = ''
    return '输入最低价必须大于0'
  } else if (choice.priceTo && !(Number(choice.priceTo) > Number(choice.priceFrom))) {
    choice.priceTo = ''
    return '输入最高价必须大于最低价'
  }
  return ''
}
