/*
 * Selects the reviews of a goods and shapes them for display. Reviews hang on variants, so
 * reviewsOf goes from the goods to its variants and from there to the reviews. The tests in
 * reviewKinds say which of them a tab shows, and evaluateInfo takes the first tab as its measure
 * of a good review.
 */
import type { Review } from '../../records'
import type { World } from '../../world'
import { dateText } from '../dates'

/** The reviews of all variants of a goods. */
export const reviewsOf = (world: World, goodsId: number): Review[] => {
  const own = new Set(world.variants.filter((variant) => variant.goodsId === goodsId).map((variant) => variant.id))
  return world.reviews.filter((review) => own.has(review.variantId))
}

/** What each tab of the reviews lists. */
export const reviewKinds: Partial<Record<string, (review: Review) => boolean>> = {
  // For whole scores the first three tabs don't overlap; the last two cut across them.
  1: (review) => review.score >= 4,
  2: (review) => review.score === 2 || review.score === 3,
  3: (review) => review.score < 2,
  4: (review) => review.pictures.length > 0,
  5: (review) => Boolean(review.again),
}

/**
 * With 3 good reviews of 8, 37.5 is rounded to 38. No reviews count as 100, which also avoids
 * dividing by zero.
 */
export const evaluateInfo = (reviews: Review[]) => ({
  good_percent: reviews.length ? Math.round((reviews.filter(reviewKinds[1]!).length / reviews.length) * 100) : 100,
})

export function reviewRow(world: World, { memberId, isAnonymous, score, text, at, pictures, answer, again }: Review) {
  // An anonymous review gets no author at all, so neither name nor picture reaches the row; a
  // member who isn't found looks the same.
  const author = isAnonymous ? undefined : world.members.find((member) => member.id === memberId)
  return {
    member_avatar: author?.avatar,
    geval_frommembername: author?.name ?? '匿名用户',
    geval_scores: String(score),
    geval_content: text,
    geval_addtime_date: dateText(at),
    geval_image_240: pictures,
    geval_image_1024: pictures,
    geval_explain: answer,
    geval_content_again: again?.text ?? '',
    geval_addtime_again_date: again ? dateText(again.at) : '',
    geval_image_again_240: again?.pictures ?? [],
    geval_image_again_1024: again?.pictures ?? [],
    geval_explain_again: again?.answer ?? '',
  }
}
