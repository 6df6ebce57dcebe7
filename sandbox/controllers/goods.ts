import { html, list, page, refuse, type Call, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { deliveryTo, goodsDetail } from '../rows/goodsDetail'
import { yuan } from '../rows/amounts'
import { priceOf } from '../rows/goods'
import { areaText } from '../rows/regions'
import { reviewKinds, reviewRow, reviewsOf } from '../rows/reviews'

function asked({ world, data }: Call) {
  const variant = rowOf(world.variants, data.goods_id, '商品不存在')
  const goods = rowOf(world.goods, variant.goodsId)
  if (goods.removed) refuse('商品已下架')
  return { variant, goods, store: rowOf(world.stores, goods.storeId) }
}

export default {
  goods_detail: (call) => goodsDetail(call.world, asked(call).variant, call.visitor),
  goods_body: (call) => html(asked(call).goods.description),
  calc(call) {
    const { variant, store } = asked(call)
    return deliveryTo(call.world, variant, store, Number(call.data.area_id))
  },
  store_o2o_addr: ({ world, data }) => ({
    addr_list: world.branches
      .filter((branch) => branch.storeId === Number(data.store_id))
      .map(({ name, address, phone, longitude, latitude }) => ({ name_info: name, address_info: address, phone_info: phone, lng: longitude, lat: latitude })),
  }),
  store_chain_addr(call) {
    const { variant, goods } = asked(call)
    const outlets = call.world.outlets.filter((outlet) => goods.outletIds?.includes(outlet.id))
    return {
      addr_list: outlets.map(({ id, name, areaId, address, phone }) => ({
        chain_id: id,
        chain_name: name,
        vendalo_chain_price: yuan(priceOf(goods, variant)),
        area_info: areaText(call.world, areaId),
        chain_address: `${areaText(call.world, areaId)} ${address}`,
        chain_phone: phone,
      })),
    }
  },
  goods_evaluate(call) {
    const { world, data } = call
    const { rows, more } = page(reviewsOf(world, asked(call).goods.id).filter(reviewKinds[data.type ?? ''] ?? (() => true)), data)
    return list({ goods_eval_list: rows.map((review) => reviewRow(world, review)) }, more)
  },
} satisfies Controller
