/*
 * Builds the start page of a seller's store from the store's own orders and its bidding lists. The
 * order counts and sales figures are taken from `world.orders` at the moment of the call, so no
 * counter has to be kept up when an order changes.
 */
import { now } from '../data/random'
import type { Controller } from '../frame/controller'
import { rowOf } from '../frame/lookup'
import { biddingTabs } from '../rows/projects/biddingTabs'
import { dateText } from '../rows/dates'
import { isRedeemed } from '../rows/orders/orders'
import { orderFilters } from '../rows/orders/orderStates'
import { gradeOf } from '../rows/stores'

export default {
  index({ world, seller }) {
    const store = rowOf(world.stores, seller.storeId)
    const orders = world.orders.filter(({ storeId }) => storeId === store.id)
    // Orders that `isRedeemed` accepts are left out before the state filter is asked. The state
    // must be a key of `orderFilters`, since the `!` hides a missing one from the type check.
    const waiting = (state: string) => orders.filter((order) => !isRedeemed(world, order) && orderFilters[state]!(order, world)).length
    // Matches by the start of the payment date, so a full date counts one day and its first seven
    // characters a whole month.
    const soldOn = (date: string) => ({ ordernum: String(orders.filter(({ paidAt }) => dateText(paidAt).startsWith(date)).length) })
    const { toBid, bids, underway, toReview } = biddingTabs(world, store.id)
    return {
      statics: {
        payment: waiting('state_new'),
        delivery: waiting('state_pay'),
        receipt: waiting('state_send'),
        toubiaonum: toBid.length,
        oktoubiaonum: bids.length,
        jiaofunum: underway.length,
        pingjianum: toReview.length,
      },
      seller_info: { seller_name: seller.name },
      store_info: {
        store_name: store.name,
        store_avatar: store.logo,
        grade_name: gradeOf(store),
        daily_sales: soldOn(dateText(now() - 86_400)),
        monthly_sales: soldOn(dateText(now()).slice(0, 7)),
      },
    }
  },
} satisfies Controller
