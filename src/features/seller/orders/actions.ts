import type { OrderAction } from '@/features/orders/actions'

/** What a store can do with an order; the buttons without a page are their page's own. */
export const storeActions = [
  { flag: 'if_store_cancel', text: '取消订单' },
  { flag: 'if_deliver', text: '查看物流', page: '/pages/my/orderdelivery', only: 'list' },
  { flag: 'if_store_send', text: '设置发货', page: '/pages/seller/send', isMain: true },
  { flag: 'if_modify_price', text: '修改价格', isMain: true, only: 'list' },
] satisfies OrderAction[]
