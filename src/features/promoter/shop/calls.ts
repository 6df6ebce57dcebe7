/*
 * Loads a micro-shop and its classes by the owner's member id, and follows or unfollows it.
 * Following relies on the same reader as the shop's page: `setShopFollowed` fetches the shop again
 * to learn whether the wish already holds.
 */
import { guestRequest, learn, memberRequest, quiet, unheard, type Manner } from '@/common/app'
import { deed } from '@/common/deed'
import { fieldsOf, idEntriesOf, rowsOf, textOf, type Fields } from '@/common/fields'
import type { ShopClass } from '@/features/goods-list/ClassSearch.vue'
import { readGoodsList } from '@/features/goods-list/goods'

/** What visitors see of a promoter's micro-shop. */
export type MicroShop = NonNullable<ReturnType<typeof readShop>>

/** Null when there is no such shop. */
function readShop(datas: unknown) {
  const { member_info, goods_list } = fieldsOf(datas)
  const row = fieldsOf(member_info)
  if (!Object.keys(row).length) return null
  // Three outcomes: empty or "3" gives undefined, "1" gives false, and anything else, such as "2",
  // gives true.
  const relation = textOf(row.relation)
  return {
    owner: textOf(row.member_name),
    avatar: textOf(row.member_avatar),
    name: textOf(row.mshop_name),
    text: textOf(row.mshop_info),
    picture: textOf(row.mshop_bg_image),
    /** Nothing for who can't follow it, such as its owner. */
    isFollowed: !relation || relation === '3' ? undefined : relation !== '1',
    recommended: readGoodsList({ goods_list }),
  }
}

export const microShop = (owner: string, manner: Manner = {}) =>
  memberRequest('distribute/get_jfx_info', { jfx_id: owner }, { ...manner, read: readShop })

export const setShopFollowed = (owner: string, wanted: boolean) =>
  deed({
    send: () => memberRequest(`member_index/${wanted ? 'addfollow' : 'delfollow'}`, { mid: owner }, unheard),
    // Compares strictly, so a missing shop or an undefined `isFollowed` matches neither true nor
    // false.
    isThere: () => learn(microShop(owner, quiet), (shop) => shop?.isFollowed === wanted),
  })

/** The top classes only hold the others together. */
export const shopClasses = (owner: string) =>
  guestRequest('distribute/get_jfx_class', { jfx_id: owner }, {
    read: (datas) => {
      // The rows of `gc_list` are dropped and their children become the top entries, each followed
      // by its own children. A row holding class 3, which holds 8 and 9, gives 3 with `isTop`
      // true, then 8 and 9 with false.
      const below = (row: Fields) => idEntriesOf(row.class).map(([id, one]) => ({ id, row: fieldsOf(one) }))
      const classOf = (id: number, row: Fields, isTop: boolean): ShopClass => ({ id, name: textOf(row.gc_name), isTop })
      return rowsOf(fieldsOf(datas).gc_list)
        .flatMap(below)
        .flatMap(({ id, row }) => [classOf(id, row, true), ...below(row).map((one) => classOf(one.id, one.row, false))])
    },
  })
