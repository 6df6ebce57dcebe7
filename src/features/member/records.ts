import { fieldsOf, numberOf, textOf } from '@/common/fields'

/** The member-centre summary. */
interface MemberInfo {
  id: string
  name: string
  level: string
  avatar: string
  favouriteGoods: number
  favouriteStores: number
  /** What waits for the member. */
  waiting: Waiting
}

export interface Waiting {
  toPay: number
  toReceive: number
  toPickUp: number
  toReview: number
  returns: number
  projectsToPay: number
  projectsToAccept: number
  projectsToReview: number
}

/** Nothing when the reply tells of no member. */
export function readMemberInfo(datas: unknown): MemberInfo | undefined {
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
