/*
 * Answers for the shop that a member runs with goods from the stores: its profile, the classes its
 * goods fall into, and a searchable list. Each action finds the owner by `jfx_id` and starts from
 * `goodsOfShop`, whose entries point to the goods in `world.goods`. Details shown to the client
 * come from `shopGoodsRow`.
 */
import { list, page, type Call, type Controller } from '../frame/controller'
import type { GoodsClass } from '../records'
import { classesAbove, classesBelow, goodsRows, searchGoods, type GoodsOrder } from '../rows/goods/goodsSearch'
import { only, rowOf, without } from '../frame/lookup'
import { goodsOfShop, shopGoodsRow, shopOwner } from '../rows/shops'

const asked = ({ world, data }: Call) => shopOwner(world, data.jfx_id)

/**
 * Any other `key` gives undefined, that is, no order asked for.
 */
const orders: Record<string, GoodsOrder> = { 2: 'price', 3: 'sold', 5: 'popular' }

export default {
  get_jfx_info(call) {
    const { world, visitor } = call
    const owner = asked(call)
    const profile = world.profiles.find(({ memberId }) => memberId === owner.id)
    // Without a visitor the id is undefined and nothing matches, so `relation` is 1. The owner is
    // recognised first and gets 3, whether or not a follow exists.
    const isFollowed = world.followedShops.some((one) => one.memberId === visitor?.id && one.ownerId === owner.id)
    return {
      member_info: {
        member_name: owner.name,
        member_avatar: owner.avatar,
        mshop_name: profile?.shopName || `${owner.name}的小店`,
        mshop_info: profile?.shopText ?? '',
        mshop_bg_image: profile?.shopPicture ?? '',
        relation: visitor === owner ? 3 : isFollowed ? 2 : 1,
      },
      goods_list: goodsOfShop(world, owner)
        .filter(({ isRecommended }) => isRecommended)
        .map((one) => only(shopGoodsRow(world, one), 'goods_id', 'jfx_id', 'goods_image_url', 'goods_name', 'goods_price')),
    }
  },
  get_jfx_class(call) {
    const { world } = call
    // Holds the classes of the shop's goods with all above them, so that branches without goods
    // don't appear.
    const used = new Set(goodsOfShop(world, asked(call)).flatMap(({ goodsId }) => classesAbove(world, rowOf(world.goods, goodsId).classId)))
    // `below` and `row` call each other down the tree until a class has none beneath it. Objects
    // put whole-number keys in ascending order, so classes come by id and not by their order in
    // `world.goodsClasses`.
    const below = (id: number): object =>
      Object.fromEntries(world.goodsClasses.filter((one) => one.parentId === id && used.has(one)).map((one) => [one.id, row(one)]))
    const row = ({ id, name }: GoodsClass) => ({ gc_name: name, class: below(id) })
    return { gc_list: Object.values(below(0)) }
  },
  jfx_goods_list(call) {
    const { world, data: { gc_id, keyword, key = '', order }, data } = call
    const classes = gc_id ? classesBelow(world, Number(gc_id)) : undefined
    const own = goodsOfShop(world, asked(call))
    // Class and keyword narrow the goods first, then `goodsRows` orders them: `key` 2 with `order`
    // 1 passes `price` and true.
    const offered = own.map(({ goodsId }) => rowOf(world.goods, goodsId)).filter((goods) => !classes || classes.has(goods.classId))
    const shopRows = new Map(own.map((one) => shopGoodsRow(world, one)).map((one) => [one.goods_id, one]))
    const found = goodsRows(world, keyword ? searchGoods(world, offered, keyword) : offered, data, orders[key], order === '1')
    const { rows, more } = page(found, data)
    // Paging works on plain goods rows, which are then exchanged for the shop's own. The lookup
    // holds only while `goodsRows` and `shopGoodsRow` give the same `goods_id` for the same goods.
    const goods_list = rows.map(({ goods_id }) =>
      without(shopRows.get(goods_id)!, 'store_id', 'store_name', 'is_own_mall', 'member_id', 'jfx_goods_up', 'goods_salenum'),
    )
    return list({ goods_list }, only(more, 'hasmore'))
  },
} satisfies Controller
