/*
 * Serves the shop pages: finding stores, and the goods, rankings, promotions and classes of one
 * store. Calls about a single store start at `asked`, which refuses an unknown `store_id`. Goods
 * lists begin with `goodsOfStore`, are narrowed where the call allows it, and are ordered by
 * `goodsRows` before they are cut to size, since a cut made earlier would order just a part of the
 * goods.
 */
import { list, page, type Call, type Controller } from '../frame/controller'
import { only, rowOf, without } from '../frame/lookup'
import { goodsRow, shownVariant } from '../rows/goods/goods'
import { classesBelow, goodsRows, searchGoods, type GoodsOrder } from '../rows/goods/goodsSearch'
import { isWithin } from '../rows/regions'
import { classesOfStore, followersOf, goodsOfStore, promotionsOf, storeClasses, storeRecord } from '../rows/stores'

const asked = ({ world, data }: Call) => rowOf(world.stores, data.store_id, '店铺不存在')

/** Whose goods they are goes without saying. */
const ownRow = (row: object) => without(row, 'store_id', 'store_name', 'is_own_mall')

/**
 * Translates the client's `key` into an order of goods. 4 and 5 mean the same here, and a missing
 * or unknown key hands `undefined` to `goodsRows`.
 */
const orders: Record<string, GoodsOrder> = { 1: 'new', 2: 'price', 3: 'sold', 4: 'popular', 5: 'popular' }

export default {
  store_class_list: () => ({ class_list: storeClasses.map(({ sc_id, sc_name }) => ({ sc_id, sc_name })) }),
  store_list({ world, data }) {
    // A missing or unknown class finds no role, and the filter below then lets stores of every
    // role pass. Area and keyword work alike: left empty, they exclude nothing.
    const role = storeClasses.find(({ sc_id }) => sc_id === Number(data.sc_id))?.role
    const found = world.stores.filter(
      (store) => (!role || store.role === role) && (!data.area_id || isWithin(world, store.areaId, Number(data.area_id))) && store.name.includes(data.keyword?.trim() ?? ''),
    )
    const { rows, more } = page(found, data)
    const store_list = rows.map((store) => ({
      store_id: store.id,
      store_avatar: store.logo,
      store_name: store.name,
      store_collect: followersOf(world, store),
      commend_goods_list: goodsOfStore(world, store)
        .slice(0, 5)
        .map((goods) => goodsRow(world, shownVariant(world, goods)))
        .map(({ goods_image_url, goods_price }) => ({ goods_image: goods_image_url, goods_promotion_price: goods_price })),
    }))
    // This list passes on the number of pages, where the goods lists pass on `hasmore`.
    return list({ store_list }, { page_total: more.page_total })
  },
  store_info(call) {
    const { world, visitor } = call
    const store = asked(call)
    return {
      store_info: only(
        storeRecord(world, store, visitor),
        'store_id', 'store_name', 'store_avatar', 'mb_title_img', 'store_collect', 'is_favorate', 'default_im', 'mb_sliders',
      ),
      rec_goods_list: goodsOfStore(world, store)
        .slice(0, 6)
        .map((goods) => only(goodsRow(world, shownVariant(world, goods)), 'goods_id', 'goods_image_url', 'goods_name', 'goods_price')),
    }
  },
  // Draws on the same record as `store_info` but names what to leave out, so a field newly added
  // to `storeRecord` shows up here by itself and not there.
  store_intro: (call) => ({ store_info: without(storeRecord(call.world, asked(call), call.visitor), 'default_im', 'mb_title_img', 'mb_sliders') }),
  store_goods_rank(call) {
    const { ordertype, num } = call.data
    // Any `ordertype` but 'salenumdesc' ranks by popularity.
    const rows = goodsRows(call.world, goodsOfStore(call.world, asked(call)), {}, ordertype === 'salenumdesc' ? 'sold' : 'popular')
    // `num` has to be sent: without it `Number` gives NaN, and `slice` then returns an empty list.
    return { goods_list: rows.slice(0, Number(num)).map((row) => only(row, 'goods_id', 'goods_image_url', 'goods_salenum', 'goods_price')) }
  },
  store_goods(call) {
    const { world, data } = call
    // Takes in the classes that `classesBelow` finds for the one asked for, not merely the class
    // itself. Without `stc_id` the set stays `undefined`, which switches the filter off.
    const classes = data.stc_id ? classesBelow(world, Number(data.stc_id)) : undefined
    const own = goodsOfStore(world, asked(call)).filter((goods) => !classes || classes.has(goods.classId))
    // The keyword searches what the class filter has left, so the two conditions apply together.
    const found = data.keyword ? searchGoods(world, own, data.keyword) : own
    const { rows, more } = page(goodsRows(world, found, data, orders[data.key ?? ''], data.order === '1'), data)
    return list({ goods_list: rows.map(ownRow) }, only(more, 'hasmore'))
  },
  store_new_goods(call) {
    // Cut to 14 before paging, so the pages together never hold more than the 14 that come first
    // in the 'new' order.
    const { rows, more } = page(goodsRows(call.world, goodsOfStore(call.world, asked(call)), {}, 'new').slice(0, 14), call.data)
    return list({ goods_list: rows.map(ownRow) }, only(more, 'hasmore'))
  },
  store_promotion: (call) => ({ promotion: promotionsOf(call.world, asked(call)) }),
  // Knows two levels: a class without a parent is level 1, and any other is level 2.
  store_goods_class(call) {
    const store = asked(call)
    return {
      store_info: { store_id: store.id },
      store_goods_class: classesOfStore(call.world, store).map(({ id, name, parentId }) => ({ id, name, level: parentId ? 2 : 1, pid: parentId })),
    }
  },
} satisfies Controller
