import { memberRequest, type ListManner, type Reply } from '@/common/app'
import type { ListTab } from '@/common/tabbedList'
import { readGroups, readRedeemOrders, type OrderGroup } from './records'

/** What tells the lists of a buyer's orders apart. */
export interface OrderKind {
  /** Filters by `state_type`. */
  tabs: ListTab[]
  page: (page: number, state: string, manner?: ListManner) => Promise<Reply<OrderGroup[]>>
  /** The page of one order takes its `orderId`. */
  detail: string
  /** The controller that knows what is to pay. */
  payment: 'member_buy' | 'member_vr_buy'
}

/** Under the lists of orders and of what comes after them. */
export const orderFooter = { contentdown: '加载更多...', contentrefresh: '加载更多...', contentnomore: '没有更多了' }

const pageOf = (app: string, read: (datas: unknown) => OrderGroup[]) => (page: number, state: string, manner: ListManner = {}) =>
  memberRequest(`${app}/order_list`, { state_type: state, order_key: '' }, { page, ...manner, read })

export const goodsOrders: OrderKind = {
  tabs: [
    { value: '', text: '全部' },
    { value: 'state_new', text: '待付款' },
    { value: 'state_send', text: '待收货' },
    { value: 'state_notakes', text: '待自提' },
    { value: 'state_noeval', text: '待评价' },
  ],
  page: pageOf('member_order', readGroups),
  detail: '/pages/my/orderinfo',
  payment: 'member_buy',
}

export const redeemOrders: OrderKind = {
  tabs: [
    { value: '', text: '全部', title: '全部虚拟订单' },
    { value: 'state_new', text: '待付款', title: '待付款虚拟订单' },
    { value: 'state_pay', text: '待使用', title: '待使用虚拟订单' },
  ],
  page: pageOf('member_vr_order', readRedeemOrders),
  detail: '/pages/my/vrorderinfo',
  payment: 'member_vr_buy',
}
