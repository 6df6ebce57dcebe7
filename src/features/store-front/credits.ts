import { fieldsOf, textOf, type Fields } from '@/common/fields'

export interface StoreCredit {
  label: string
  score: string
  /** Beside the others of the trade. */
  level: 'high' | 'equal' | 'low'
  comparison: string
  percent: string
}

/** The three scores; their labels differ from page to page. */
export function readCredits(store: Fields, labels: [string, string, string]): StoreCredit[] {
  const credits = fieldsOf(store.store_credit)
  return ['store_desccredit', 'store_servicecredit', 'store_deliverycredit'].map((name, place) => {
    const { credit, percent_class, percent_text, percent } = fieldsOf(credits[name])
    const level = percent_class === 'low' || percent_class === 'equal' ? percent_class : 'high'
    return { label: labels[place]!, score: textOf(credit), level, comparison: textOf(percent_text), percent: textOf(percent) }
  })
}
