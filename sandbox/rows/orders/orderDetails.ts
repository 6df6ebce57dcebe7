/*
 * Builds the details of a single order, of goods or of redeem codes, and the way of its parcel.
 * The buyer's functions first look up the order among the member's own, then build the record,
 * then add the flags that hold at this moment. The redeem side is asynchronous because each code
 * is drawn as a QR picture. Delivery steps are not stored but worked out from the sending time and
 * the clock.
 */
import { toString as drawCode } from 'qrcode'
import { hour, now } from '../../data/random'
import { refuse, type Call } from '../../frame/controller'
import { rowOf, without } from '../../frame/lookup'
import type { Order } from '../../records'
import type { World } from '../../world'
import { yuan } from '../amounts'
import { timeText } from '../dates'
import { goodsOf } from '../goods/goods'
import { allowed, headRow, lineRows, soldGifts } from './orderLists'
import { ownOrder } from './orders'
import { canRefundLine } from './refunds'
import { orderFlags, redeemFlags, stateText, waitsAtOutlet } from './orderStates'

/**
 * A way of payment without an entry shows an empty name.
 */
const payWays: Partial<Record<string, string>> = { online: '在线付款', offline: '货到付款', chain: '门店付款' }

function tipFor(world: World, order: Order): string {
  // The special cases go before the table: a paid order waiting for its group would otherwise read
  // as being prepared, and one of a failed group, which is cancelled, would get no tip.
  if (waitsAtOutlet(order, world)) return '请到门店出示订单编号提货'
  if (order.state === 'paid' && order.groupBuy?.waits) return '拼团成功后商家发货，快去邀请好友'
  if (order.groupBuy?.hasFailed) return '已退款至预存款'
  const tips = { new: '请尽快付款，逾期订单将自动取消', paid: '商家正在备货', sent: '收到商品后请确认收货', received: '', cancelled: '' }
  return tips[order.state]
}

function times({ placedAt, paidAt, sentAt, finishedAt }: Order) {
  return { add_time: timeText(placedAt), payment_time: timeText(paidAt), shipping_time: timeText(sentAt), finnshed_time: timeText(finishedAt) }
}

/** An order of goods as buyer and store read it, without what each may do. */
export function orderRecord(world: World, order: Order) {
  const store = rowOf(world.stores, order.storeId)
  const invoice = world.invoices.find(({ id }) => id === order.invoiceId)
  // The picture moves from goods_image_url to image_url. Rows and order lines are matched by
  // place, which holds because lineRows gives one row for each line in the same order.
  const lines = lineRows(world, order).map(({ goods_image_url, ...row }, place) => ({
    ...row,
    image_url: goods_image_url,
    refund: Number(canRefundLine(order, order.lines[place]!)),
  }))
  // Reductions on single lines are summed into one more promotion, which is left out when the sum
  // is 0.
  const off = order.lines.reduce((sum, line) => sum + (line.off ?? 0), 0)
  return {
    ...headRow(world, order),
    ...times(order),
    state_desc: stateText(world, order),
    order_tips: tipFor(world, order),
    reciver_name: order.receiver.name,
    reciver_phone: order.receiver.phone,
    reciver_addr: order.receiver.address,
    order_message: order.message,
    invoice: invoice ? `${invoice.title} ${invoice.content}` : '',
    payment_name: payWays[order.payWay] ?? '',
    goods_list: lines,
    zengpin_list: soldGifts(world, order),
    promotion: [...order.discounts, ...(off ? [`商家优惠${yuan(off)}`] : [])].map((text) => ['优惠', text]),
    shipping_fee: yuan(order.freight),
    real_pay_amount: yuan(order.total),
    store_member_id: String(store.contactId),
    store_phone: store.phone,
    order_type: order.groupBuy ? 4 : 1,
    pintuan_info: order.groupBuy && { log_id: order.groupBuy.logId, buyer_id: order.groupBuy.buyerId, pay_time: order.paidAt ?? 0 },
  }
}

export function goodsOrderInfo(call: Call) {
  const order = ownOrder(call)
  return { order_info: { ...orderRecord(call.world, order), ...allowed(orderFlags(call.world, order), 'if_delete') } }
}

const stations: [hours: number, text: string][] = [
  [0, '商家已发货，包裹等待揽收'],
  [3, '【杭州萧山营业点】已收件'],
  [9, '【杭州转运中心】已发出，下一站【杭州西湖营业点】'],
  [26, '【杭州西湖营业点】派送中，快递员 王师傅 13900000088'],
]

/** Where a parcel has been, the latest first. */
export function deliverySteps({ sentAt = now(), finishedAt, shipping }: Order): { at: number; text: string }[] {
  // Stations still ahead are left out: 10 hours after sending, those at 0, 3 and 9 hours show and
  // the one at 26 does not. Without sentAt the count starts now, so just the first shows.
  const steps = stations.map(([hours, text]) => ({ at: sentAt + hours * hour, text })).filter(({ at }) => at <= now())
  // Pushed last, so that it comes first once the list is reversed.
  if (finishedAt) steps.push({ at: finishedAt, text: `已签收，感谢使用${shipping?.company ?? '本次配送'}` })
  return steps.reverse()
}

export function shippingOf(call: Call) {
  const order = ownOrder(call)
  // An order that has no shipping is refused, so callers can rely on having one.
  return { order, shipping: order.shipping ?? refuse('暂无物流信息') }
}

/** An order of redeem codes as buyer and store read it, without what each may do. */
export async function redeemRecord(world: World, order: Order) {
  // The first line stands for the whole order: the row and the end of validity come from it.
  const [line] = order.lines
  // The pictures are drawn side by side, and Promise.all below keeps them in the order of the
  // codes. A refund that is asked for gives refund_lock 1, a finished one 2, otherwise 0.
  const codes = order.codes.map(async ({ code, usedAt, refund }) => ({
    vr_code: code,
    vr_state: usedAt ? '1' : '0',
    refund_lock: refund === 'asked' ? '1' : refund === 'done' ? '2' : '0',
    qr_pic_url: `data:image/svg+xml,${encodeURIComponent(await drawCode(code, { type: 'svg', margin: 2 }))}`,
    vr_code_desc: usedAt ? `已使用，使用时间 ${timeText(usedAt)}` : '未使用',
  }))
  return {
    ...headRow(world, order),
    ...lineRows(world, order)[0],
    ...times(order),
    state_desc: stateText(world, order),
    buyer_phone: order.receiver.phone,
    vr_indate: timeText(goodsOf(world, line!.variantId).redeem?.validUntil).slice(0, 10),
    code_list: await Promise.all(codes),
  }
}

export async function redeemOrderInfo(call: Call) {
  const order = ownOrder(call)
  const record = await redeemRecord(call.world, order)
  // Flags that are not set are missing from the answer, not false. The fields and the flag named
  // here are held back from the buyer's page.
  return { order_info: { ...without(record, 'rec_id', 'shipping_time'), ...allowed(redeemFlags(call.world, order), 'if_pay') } }
}
