/*
 * Serves the goods search, the goods page and what hangs on it: description, delivery, pick-up
 * points and reviews. Calls about one article go through `asked`, which turns the requested
 * variant into variant, goods and store, or refuses. Mostly this reads the world, but
 * `goods_detail` also records what a signed-in visitor looked at.
 */
import type { Glance } from '../data/accounts'
import { now } from '../data/random'
import { html, list, page, refuse, type Call, type Controller } from '../frame/controller'
import { only, rowOf } from '../frame/lookup'
import type { Goods } from '../records'
import { deliveryTo, goodsDetail } from '../rows/goods/goodsDetail'
import { yuan } from '../rows/amounts'
import { offerOf, priceOf } from '../rows/goods/goods'
import { outletRow } from '../rows/outlets'
import { classesBelow, goodsRows, searchGoods, type GoodsOrder } from '../rows/goods/goodsSearch'
import { isWithin } from '../rows/regions'
import { reviewKinds, reviewRow, reviewsOf } from '../rows/goods/reviews'

/**
 * `goods_id` in a request names a variant, not an entry of `world.goods`; the goods are reached
 * through it. Goods marked `away` are refused here, so callers needn't test that again.
 */
function asked({ world, data }: Call) {
  const variant = rowOf(world.variants, data.goods_id, '商品不存在')
  const goods = rowOf(world.goods, variant.goodsId)
  if (goods.away) refuse('商品已下架')
  return { variant, goods, store: rowOf(world.stores, goods.storeId) }
}

/**
 * An unknown or empty key finds nothing here, and `goodsRows` then gets undefined as its order.
 */
const orders: Record<string, GoodsOrder> = { 1: 'sold', 2: 'popular', 3: 'price' }

export default {
  goods_list({ world, data }) {
    const { gc_id, keyword, b_id, key = '', order, area_id, ci = '' } = data
    // Worked out once before the filter, not again for every article.
    const classes = gc_id ? classesBelow(world, Number(gc_id)) : undefined
    const area = Number(area_id)
    // '3_7' becomes [3, 7]. An empty `ci` gives an empty list, as `filter(Boolean)` drops the
    // empty piece that would otherwise turn into 0.
    const promises = ci.split('_').filter(Boolean).map(Number)
    // Each test lets everything through when its field is absent, so the filters combine freely. A
    // missing `area_id` becomes NaN, which counts as no area just as 0 does. Of several
    // commitments the goods must carry all.
    const tests: ((goods: Goods) => unknown)[] = [
      (goods) => !classes || classes.has(goods.classId),
      (goods) => !b_id || goods.brandId === Number(b_id),
      (goods) => !area || isWithin(world, rowOf(world.stores, goods.storeId).areaId, area),
      (goods) => promises.every((id) => goods.commitmentIds.includes(id)),
      (goods) => !data.gift || goods.gifts,
      (goods) => !data.groupbuy || offerOf(goods)?.type === 'groupbuy',
      (goods) => !data.xianshi || offerOf(goods)?.type === 'xianshi',
      (goods) => !data.virtual || goods.redeem,
      (goods) => !data.own_mall || rowOf(world.stores, goods.storeId).ownMall,
    ]
    const named = keyword ? searchGoods(world, world.goods, keyword) : world.goods
    const found = named.filter((goods) => tests.every((test) => test(goods)))
    // All found goods pass through `goodsRows` before the page is cut, since the order has to hold
    // across pages.
    const { rows, more } = page(goodsRows(world, found, data, orders[key], order === '1'), data)
    return list({ goods_list: rows }, only(more, 'hasmore'))
  },
  auto_complete({ world, data: { term = '' } }) {
    const texts = [...world.goodsClasses.map((one) => one.name), ...world.goods.map((goods) => goods.name)]
    // Class names stand before goods names, and the Set drops repeated texts before the cut to
    // twelve. An empty term is contained in every text, so it gives the first twelve.
    return { list: [...new Set(texts.filter((text) => text.includes(term.trim())))].slice(0, 12) }
  },
  goods_detail(call) {
    const { world, visitor } = call
    const { variant, goods } = asked(call)
    // Guests leave no trace; the page itself is the same call for them, without a visitor.
    if (visitor) {
      // Without `jfx_id` the number is NaN, which equals no id, so the lead is stored without a
      // shop entry. An entry for other goods or a removed one doesn't count either.
      const lead = world.shopGoods.find(({ id, goodsId, removed }) => id === Number(call.data.jfx_id) && goodsId === goods.id && !removed)
      world.leads.push({ memberId: visitor.id, goodsId: goods.id, shopGoodsId: lead?.id })
      const isSame = (one: Glance) => one.memberId === visitor.id && one.variantId === variant.id
      // The new glance goes in front and an older one of the same variant is dropped, so a
      // repeated visit moves the entry up and doesn't double it.
      world.glances = [{ memberId: visitor.id, variantId: variant.id, at: now() }, ...world.glances.filter((one) => !isSame(one))]
    }
    return goodsDetail(world, variant, visitor)
  },
  goods_body: (call) => html(asked(call).goods.description),
  calc(call) {
    const { variant, store } = asked(call)
    return only(deliveryTo(call.world, variant, store, Number(call.data.area_id)), 'if_store_cn', 'content')
  },
  // An unknown store gets an empty list, not a refusal.
  store_o2o_addr: ({ world, data }) => ({
    addr_list: world.branches
      .filter((branch) => branch.storeId === Number(data.store_id))
      .map(({ name, address, phone, longitude, latitude }) => ({ name_info: name, address_info: address, phone_info: phone, lng: longitude, lat: latitude })),
  }),
  store_chain_addr(call) {
    const { variant, goods } = asked(call)
    // Goods without `outletIds` give undefined here, hence no outlets.
    const outlets = call.world.outlets.filter((outlet) => goods.outletIds?.includes(outlet.id))
    return {
      addr_list: outlets.map((outlet) => {
        const row = outletRow(call.world, outlet, yuan(priceOf(goods, variant)))
        // `chain_address` is set anew as area and street in one text.
        return { ...only(row, 'chain_id', 'chain_name', 'chain_phone', 'vendalo_chain_price'), chain_address: `${row.area_info} ${row.chain_address}` }
      }),
    }
  },
  goods_evaluate(call) {
    const { world, data } = call
    // A missing or unknown `type` falls back to a test that keeps all reviews. Filtering before
    // paging keeps the pages full.
    const { rows, more } = page(reviewsOf(world, asked(call).goods.id).filter(reviewKinds[data.type ?? ''] ?? (() => true)), data)
    return list({ goods_eval_list: rows.map((review) => reviewRow(world, review)) }, only(more, 'hasmore'))
  },
} satisfies Controller
