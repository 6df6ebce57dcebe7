/*
 * Sells goods that are redeemed by code, in three steps: a check, a summary and the order itself.
 * Nothing is kept between the steps; each one sends the goods and quantity again through
 * redeemLine, which repeats the checks and finds the price anew.
 */
import { refuse, type Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import type { World } from '../world'
import { yuan } from '../rows/amounts'
import { specificationText } from '../rows/goods/goods'
import { placeOrder } from '../rows/orders/orders'
import { payInfo } from '../rows/orders/payments'
import { lineOf } from '../rows/orders/purchase'

function redeemLine(world: World, goodsId: string | undefined, quantity: string | undefined) {
  const line = lineOf(world, rowOf(world.variants, goodsId, '商品不存在'), Number(quantity))
  const { redeem } = line.goods
  if (!redeem) refuse('该商品不是虚拟商品')
  // The limit holds for one purchase: with a limit of 5, a quantity of 6 is refused. A limit of 0
  // or none at all lets any quantity pass here.
  if (redeem.limit && line.quantity > redeem.limit) refuse(`每人次限购${redeem.limit}件`)
  return line
}

export default {
  buy_step1({ world, member, data }) {
    // This step names the variant in cart_id, the later ones in goods_id. It returns nothing; its
    // use lies in the refusals.
    if (member) redeemLine(world, data.cart_id, data.quantity)
  },

  buy_step2({ world, member, data }) {
    const { variant, goods, price, quantity } = redeemLine(world, data.goods_id, data.quantity)
    return {
      goods_info: {
        store_name: rowOf(world.stores, goods.storeId).name,
        goods_image_url: variant.pictures[0],
        goods_name: goods.name,
        goods_spec: specificationText(goods, variant),
        goods_price: yuan(price),
        quantity: String(quantity),
        goods_total: yuan(price * quantity),
      },
      member_info: { member_mobile: member.phone },
    }
  },

  buy_step3({ world, member, data }) {
    const line = redeemLine(world, data.goods_id, data.quantity)
    // Eleven digits, of which the first is 1 and the second 3 to 9.
    if (!/^1[3-9]\d{9}$/.test(data.buyer_phone ?? '')) refuse('请填写正确的手机号码')
    // Freight is 0 and the address empty, so the total is just price times quantity, in cents:
    // 1250 times 3 makes 3750.
    const order = placeOrder(world, [line], {
      memberId: member.id,
      storeId: line.goods.storeId,
      freight: 0,
      total: line.price * line.quantity,
      receiver: { name: member.name, phone: data.buyer_phone ?? '', address: '' },
      message: data.buyer_msg ?? '',
      payWay: 'online',
    })
    return { order_id: order.id, order_sn: order.number }
  },

  pay: payInfo,
} satisfies Controller
