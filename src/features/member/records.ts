/*
 * Turns the back end's member record into the fields the client uses, with its counts gathered
 * under `waiting`, whose keys also serve as the menu's badge names.
 */
import { fieldsOf, numberOf, textOf } from '@/common/fields'

/**
 * Derived from the reader, so a count added to `waiting` is at once a permitted badge.
 * `NonNullable` drops the undefined returned for no member.
 */
export type Waiting = NonNullable<ReturnType<typeof readMemberInfo>>['waiting']

/** Nothing when the reply tells of no member. */
export function readMemberInfo(datas: unknown) {
  const { member_info } = fieldsOf(datas)
  if (!member_info) return undefined
  const row = fieldsOf(member_info)
  return {
    id: textOf(row.id),
    name: textOf(row.user_name),
    level: textOf(row.level_name),
    avatar: textOf(row.avatar),
    favouriteGoods: numberOf(row.favorites_goods),
    favouriteStores: numberOf(row.favorites_store),
    /** What waits for the member. */
    waiting: {
      toPay: numberOf(row.order_nopay_count),
      toReceive: numberOf(row.order_noreceipt_count),
      toPickUp: numberOf(row.order_notakes_count),
      toReview: numberOf(row.order_noeval_count),
      returns: numberOf(row.return),
      projectsToPay: numberOf(row.pub_nopay_count),
      projectsToAccept: numberOf(row.pub_noreceipt_count),
      projectsToReview: numberOf(row.pub_noeval_count),
    },
  }
}
