/*
 * Turns the back end's answer about a store into one flat summary: who sells, the store's name and
 * picture, its sales and the counts of waiting work. The same reader serves the signed-in seller
 * and a key handed in from outside, so both results have one shape.
 */
import { guestRequest, sellerRequest } from '@/common/app'
import { fieldsOf, numberOf, textOf } from '@/common/fields'

/** What waits for the store, by orders and by projects. */
export type Waiting = Record<'toPay' | 'toSend' | 'toReceive' | 'toBid' | 'bids' | 'underway' | 'toReview', number>

/**
 * The names under `waiting` have to stay those of `Waiting`, because the menu's badges refer to
 * them.
 */
function read(datas: unknown) {
  const { statics, seller_info, store_info } = fieldsOf(datas)
  const counts = fieldsOf(statics)
  const store = fieldsOf(store_info)
  // Each span is an object of its own, from which only ordernum is taken.
  const sold = (span: unknown) => numberOf(fieldsOf(span).ordernum)
  return {
    seller: textOf(fieldsOf(seller_info).seller_name),
    store: textOf(store.store_name),
    picture: textOf(store.store_avatar),
    grade: textOf(store.grade_name),
    soldYesterday: sold(store.daily_sales),
    soldThisMonth: sold(store.monthly_sales),
    waiting: {
      toPay: numberOf(counts.payment),
      toSend: numberOf(counts.delivery),
      toReceive: numberOf(counts.receipt),
      toBid: numberOf(counts.toubiaonum),
      bids: numberOf(counts.oktoubiaonum),
      underway: numberOf(counts.jiaofunum),
      toReview: numberOf(counts.pingjianum),
    },
  }
}

export const sellerHome = () => sellerRequest('seller_index', {}, { read })
/** Whose a key is, before it is anybody's session here. */
export const homeBehind = (key: string) => guestRequest('seller_index', { key }, { indicator: true, read })
