/*
 * Holds the blank state of an evaluation form and flattens a filled one into request fields. The
 * kind decides whether scores and pictures are sent, the subjects which goods and whether the
 * store is rated.
 */
import type { FormFields } from '@/common/app'
import { emptySlots, type StoredPicture } from '@/components/form/PictureField.vue'
import type { EvaluationKind, Subjects } from './kinds'

/** What the buyer says of one goods. */
export interface Opinion {
  score: number
  comment: string
  isAnonymous: boolean
  pictures: (StoredPicture | null)[]
}

export const newOpinion = (): Opinion => ({ score: 5, comment: '', isAnonymous: false, pictures: emptySlots(5) })

/** The store's ratings, by the fields that carry them. */
export const storeRatings = [
  { field: 'store_desccredit', text: '描述相符' },
  { field: 'store_servicecredit', text: '服务态度' },
  { field: 'store_deliverycredit', text: '发货速度' },
] as const

interface Evaluation {
  /**
   * By the `key` of the goods; one without an entry is sent as a new opinion, with score 5 and no
   * comment.
   */
  opinions: Record<string, Opinion>
  store: Record<(typeof storeRatings)[number]['field'], number>
}

export const newEvaluation = (): Evaluation => ({
  opinions: {},
  store: { store_desccredit: 5, store_servicecredit: 5, store_deliverycredit: 5 },
})

/** "goods[25][comment]", "goods[25][evaluate_image][0]" …: the back end reads them as nested lists. */
export function evaluationFields({ hasScore, hasPictures }: EvaluationKind, { goods, ratesStore }: Subjects, { opinions, store }: Evaluation): FormFields {
  // A copy, so that the goods' fields don't end up in the form's own ratings.
  const fields: FormFields = ratesStore ? { ...store } : {}
  for (const { key } of goods) {
    const { score, comment, isAnonymous, pictures } = opinions[key] ?? newOpinion()
    const name = `goods[${key}]`
    if (hasScore) Object.assign(fields, { [`${name}[score]`]: score, [`${name}[anony]`]: isAnonymous ? '1' : '' })
    fields[`${name}[comment]`] = comment
    // Empty slots are sent as '', which keeps each picture at its slot's number.
    if (hasPictures) pictures.forEach((picture, slot) => (fields[`${name}[evaluate_image][${slot}]`] = picture?.name ?? ''))
  }
  return fields
}
