import { paidFor } from '../../data/orders'
import { earningsOf } from '../../data/promoters'
import { day, now } from '../../data/random'
import type { Refund, RefundState } from '../../data/refunds'
import { commissionText } from '../../data/wallet'
import { refuse, type Call } from '../../frame/controller'
import { nextId, rowOf } from '../../frame/lookup'
import type { Order, OrderLine, SellerStep } from '../../records'
import type { World } from '../../world'
import { yuan } from '../amounts'
import { timeText } from '../dates'
import { boughtRow } from '../goods/goods'
import { balanceOf, book } from '../ledger'
import { latestFirst } from '../sorting'
import { closeOrder, finishOrder, isLocked } from './orders'

/** A refund or a return of this line may be asked for. */
export const canRefundLine = (order: Order, line: OrderLine): boolean =>
  order.payWay === 'online' &&
  !line.refund &&
  !isLocked(order) &&
  (order.state === 'paid' || order.state === 'sent' || (order.state === 'received' && (order.finishedAt ?? 0) > now() - 15 * day))

/** The lines that are to be refunded, or else the redeem codes that nobody has used. */
const partsOf = (order: Order, { lineIds }: Pick<Refund, 'lineIds'>) =>
  lineIds.length ? order.lines.filter(({ id }) => lineIds.includes(id)) : order.codes.filter(({ usedAt }) => !usedAt)

const mark = (order: Order, refund: Refund, state: 'asked' | 'done' | undefined) => {
  for (const part of partsOf(order, refund)) part.refund = state
}

type Wish = Pick<Refund, 'isReturn' | 'lineIds' | 'quantity' | 'amount' | 'reason'>

/** Files what the buyer asks for. His words and pictures come with the request. */
export function fileRefund({ world, data }: Call, order: Order, wish: Wish): void {
  if (!data.buyer_message) refuse('请填写退款说明')
  const names = [0, 1, 2].map((slot) => data[`refund_pic[${slot}]`]).filter((name) => name !== undefined && name !== '')
  if (names.some((name) => !world.files.has(name!))) refuse('凭证图片不存在')
  const id = nextId(world.refunds)
  const refund: Refund = {
    ...wish,
    id,
    number: `3000${String(id).padStart(8, '0')}`,
    orderId: order.id,
    message: data.buyer_message,
    pictures: names.map((name) => `/mo_bile/file/${name}`),
    at: now(),
    state: 'asked',
    answer: '',
  }
  mark(order, refund, 'asked')
  world.refunds.push(refund)
}

/** The member's refunds, or returns, of goods. Redeem codes tell of theirs by themselves. */
export const ownRefunds = ({ world, member }: Call, isReturn: boolean): Refund[] =>
  latestFirst(
    world,
    world.refunds.filter((refund) => refund.isReturn === isReturn && refund.lineIds.length && rowOf(world.orders, refund.orderId).memberId === member.id),
  )

/** What lists show of the goods. */
export function goodsRow(world: World, { variantId, quantity, price }: OrderLine) {
  const { goods_name, goods_spec, goods_image_url } = boughtRow(world, rowOf(world.variants, variantId), quantity, price)
  return { goods_name, goods_spec, goods_img_360: goods_image_url }
}

/** What forms tell beside that. */
export function goodsFields(world: World, line: OrderLine) {
  const { goods_id, goods_price, goods_num } = boughtRow(world, rowOf(world.variants, line.variantId), line.quantity, line.price)
  return { ...goodsRow(world, line), goods_id, goods_price, goods_num }
}

const sellerTexts: Record<RefundState, string> = {
  asked: '待审核',
  refused: '不同意',
  agreed: '同意',
  sent: '待商家收货',
  missing: '商家未收到货',
  arrived: '商家已收货',
  paid: '同意',
}
const sellerText = ({ state, isReturn }: Refund): string => (isReturn && state === 'agreed' ? '同意，待买家退货' : sellerTexts[state])

export function headRow(world: World, refund: Refund) {
  return {
    refund_id: String(refund.id),
    store_name: rowOf(world.stores, rowOf(world.orders, refund.orderId).storeId).name,
    seller_state: sellerText(refund),
    add_time: timeText(refund.at),
    refund_amount: yuan(refund.amount),
  }
}

export const linesOf = (world: World, { orderId, lineIds }: Refund): OrderLine[] =>
  rowOf(world.orders, orderId).lines.filter(({ id }) => lineIds.includes(id))

/** What a detail page shows; the record's own name differs between refunds and returns. */
export function detailOf(name: string, refund: Refund) {
  const isPaid = refund.state === 'paid'
  const waits = refund.state === (refund.isReturn ? 'arrived' : 'agreed')
  return {
    [name]: {
      refund_sn: refund.number,
      reason_info: refund.reason,
      refund_amount: yuan(refund.amount),
      buyer_message: refund.message,
      seller_state: sellerText(refund),
      seller_message: refund.answer,
      admin_state: isPaid ? '已完成' : waits ? '待处理' : '无',
      admin_message: isPaid ? '退款已退回预存款' : '',
    },
    pic_list: refund.pictures,
    detail_array: isPaid
      ? { refund_code: '预存款', pay_amount: yuan(0), pd_amount: yuan(refund.amount), rcb_amount: yuan(0) }
      : null,
  }
}

/** The lines of redeem codes are refunded in part, as others can be. */
function payBack(order: Order, { lineIds, amount }: Refund): void {
  let rest = amount
  for (const line of order.lines.filter(({ id }) => !lineIds.length || lineIds.includes(id))) {
    const { refunded = 0 } = line
    const back = Math.min(rest, paidFor(order, line) - refunded)
    line.refunded = refunded + back
    rest -= back
  }
}

/** The platform's last step: the money is on the buyer's balance. */
function pay(world: World, refund: Refund): void {
  const order = rowOf(world.orders, refund.orderId)
  const earnings = () => earningsOf(order, world.members, world.shopGoods)
  const before = earnings()
  payBack(order, refund)
  // Promoters give back what they have got for it, as far as it is still there.
  if (order.state === 'received') {
    for (const [place, { promoterId, amount }] of earnings().entries()) {
      const promoter = rowOf(world.members, promoterId)
      book(world, promoter, 'commission', -Math.min(before[place]!.amount - amount, balanceOf(world, promoter, 'commission')), `退款，${commissionText(order)}`)
    }
  }
  refund.state = 'paid'
  mark(order, refund, 'done')
  book(world, rowOf(world.members, order.memberId), 'deposit', refund.amount, `退款成功，订单号 ${order.number}`)
  if (order.state !== 'paid') return
  const rest = [...(order.codes.length ? order.codes : order.lines)]
  if (rest.every((part) => part.refund)) closeOrder(world, order)
  else if (order.codes.length) finishOrder(world, order)
}

/** What a store, the platform and a parcel on its way back do next, for the tester's desk. */
export function refundSteps(world: World): SellerStep[] {
  return world.refunds.flatMap((refund) => {
    const { id, number, isReturn, state } = refund
    const about = `${isReturn ? '退货' : '退款'} ${number}`
    const step = (name: string, text: string, take: () => void): SellerStep => ({ id: `refund-${id}-${name}`, about, text, take })
    const become = (next: RefundState, answer = refund.answer) => () => void Object.assign(refund, { state: next, answer })

    if (state === 'asked') {
      const reject = () => {
        become('refused', '商品发出前检查过，不同意退款。')()
        mark(rowOf(world.orders, refund.orderId), refund, undefined)
      }
      return [step('agree', '同意', become('agreed', isReturn ? '同意退货，请保留原包装。' : '同意退款。')), step('refuse', '不同意', reject)]
    }
    if (isReturn && state === 'agreed') return [step('ship', '登记买家发货', become('sent'))]
    if (isReturn && state === 'sent') return [step('arrive', '已收到退货', become('arrived')), step('miss', '未收到退货', become('missing'))]
    if (state === 'agreed' || state === 'arrived') return [step('pay', '平台退款', () => pay(world, refund))]
    return []
  })
}
