/*
 * Runs the points mall: the points log, a cart of gifts and the orders made from it. Gifts enter
 * the cart through prodexchange, are changed by update or prod_drop, are shown for confirmation by
 * pointcart_step1 and become an order in pointcart_step2. Stock is checked on the way but taken
 * only in that last step, so a gift in the cart is not reserved.
 */
import { now } from '../data/random'
import { exchangeSort, giftsText, pointsOf, type PointOrder } from '../data/wallet'
import { list, page, refuse, type Call, type Controller } from '../frame/controller'
import { nextId, rowOf } from '../frame/lookup'
import { addressRow } from '../rows/addresses'
import { timeText } from '../rows/dates'
import { book, entriesOf } from '../rows/ledger'
import { exchangeRedPacket, exchangeVoucher, giftLinesOf, pointsOfCart, pointsOfLine } from '../rows/pointsMall'
import { latestFirst } from '../rows/sorting'

/**
 * Searches only the member's own lines, so a line id from another cart is refused as no longer
 * there.
 */
const ownLine = ({ world, member }: Call, id: string | undefined) => rowOf(giftLinesOf(world, member), id, '该礼品已不在兑换车中')

function checkStock({ world }: Call, giftId: number, quantity: number): void {
  // The negated test also catches NaN, which a missing or non-numeric quantity becomes in update.
  if (!(quantity >= 1)) refuse('参数错误')
  // Taking exactly what is left is allowed: with a stock of 5, a quantity of 5 passes and 6 is
  // refused.
  if (quantity > rowOf(world.gifts, giftId).stock) refuse('礼品库存不足')
}

export default {
  pointslog({ world, member, data }) {
    const { rows, more } = page(entriesOf(world, member, 'points'), data)
    const entries = rows.map(({ sort, text, amount, at }) => ({
      stagetext: sort || '其他',
      pl_desc: text,
      pl_points: String(amount),
      addtimetext: timeText(at),
    }))
    return list({ log_list: entries }, more)
  },

  point_order({ world, member, data }) {
    const own = latestFirst(world, world.pointOrders.filter(({ memberId }) => memberId === member.id))
    const { rows, more } = page(own, data)
    const orders = rows.map((order) => ({
      point_ordersn: order.number,
      point_orderstatetext: order.state,
      add_time: timeText(order.at),
      point_allpoint: String(pointsOf(order)),
      prodlist: order.gifts.map(({ name, picture, points, quantity }) => ({
        point_goodsimage: picture,
        point_goodsname: name,
        point_goodspoints: String(points),
        point_goodsnum: String(quantity),
      })),
    }))
    return list({ order_list: orders }, more)
  },

  voucherexchange: exchangeVoucher,
  redpacketexchange: exchangeRedPacket,

  prodexchange(call) {
    const { world, member, data } = call
    const gift = rowOf(world.gifts, data.id, '礼品不存在')
    checkStock(call, gift.id, 1)
    // A gift has at most one line per member; more of it is asked for through update. That is why
    // checking stock line by line is enough in pointcart_step2.
    if (giftLinesOf(world, member).some(({ giftId }) => giftId === gift.id)) refuse('该礼品已在兑换车中')
    world.giftCart.push({ id: nextId(world.giftCart), memberId: member.id, giftId: gift.id, quantity: 1 })
  },
  prod_cart: ({ world, member }) => ({
    cart_list: latestFirst(world, giftLinesOf(world, member)).map((line) => {
      const { name, picture, points } = rowOf(world.gifts, line.giftId)
      return {
        pcart_id: String(line.id),
        pgoods_name: name,
        pgoods_image: picture,
        pgoods_points: String(points),
        pgoods_choosenum: String(line.quantity),
        pgoods_pointone: String(pointsOfLine(world, line)),
      }
    }),
    pgoods_pointall: pointsOfCart(world, member),
  }),
  update(call) {
    const line = ownLine(call, call.data.cart_id)
    const quantity = Number(call.data.quantity)
    // The quantity sent is the new total, not an addition, so it is compared with the stock as it
    // is. The line changes only after the check.
    checkStock(call, line.giftId, quantity)
    line.quantity = quantity
    return { quantity, amount: pointsOfLine(call.world, line) }
  },
  prod_drop(call) {
    const line = ownLine(call, call.data.pc_id)
    call.world.giftCart = call.world.giftCart.filter((one) => one !== line)
    return '1'
  },

  pointcart_step1({ world, member, data }) {
    const lines = giftLinesOf(world, member)
    if (!lines.length) refuse('兑换车中没有礼品')
    const addresses = world.addresses.filter(({ memberId }) => memberId === member.id)
    // Takes the address asked for if it is the member's own, else the default one, else the first.
    // With no address at all the client gets an empty array in its place.
    const address = addresses.find(({ id }) => id === Number(data.address_id)) ?? addresses.find(({ isDefault }) => isDefault) ?? addresses[0]
    return {
      address_info: address ? addressRow(world, address) : [],
      pointprod_arr: {
        pointprod_list: lines.map((line) => {
          const { name, picture } = rowOf(world.gifts, line.giftId)
          return { pgoods_name: name, pgoods_image: picture, onepoints: pointsOfLine(world, line), quantity: line.quantity }
        }),
        pgoods_pointall: pointsOfCart(world, member),
      },
    }
  },
  pointcart_step2(call) {
    const { world, member, data } = call
    const lines = giftLinesOf(world, member)
    if (!lines.length) refuse('兑换车中没有礼品')
    const address = rowOf(world.addresses.filter(({ memberId }) => memberId === member.id), data.address_options, '请选择收货地址')
    // Checked again for all lines, since stock may have gone to other orders after the gifts were
    // put in the cart. It runs before the first change, so one short gift stops the whole order.
    for (const { giftId, quantity } of lines) checkStock(call, giftId, quantity)
    const id = nextId(world.pointOrders)
    const order: PointOrder = {
      id,
      number: `5${String(id).padStart(11, '0')}`,
      memberId: member.id,
      state: '待发货',
      at: now(),
      gifts: lines.map(({ giftId, quantity }) => {
        const { name, picture, points } = rowOf(world.gifts, giftId)
        // Name, picture and points are copied, so a later change to the gift doesn't alter what
        // the order shows or cost.
        return { giftId, name, picture, points, quantity }
      }),
      addressId: address.id,
      message: data.pcart_message,
    }
    // The points are booked as a negative amount, ahead of the other changes: should book refuse,
    // stock, cart and orders are still untouched.
    book(world, member, 'points', -pointsOf(order), giftsText(order), { sort: exchangeSort })
    for (const { giftId, quantity } of lines) rowOf(world.gifts, giftId).stock -= quantity
    // Empties this member's cart only; giftCart is shared by all members.
    world.giftCart = world.giftCart.filter(({ memberId }) => memberId !== member.id)
    world.pointOrders.push(order)
  },
} satisfies Controller
