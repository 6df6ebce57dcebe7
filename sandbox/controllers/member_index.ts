import { refuse, type Controller } from '../frame/controller'
import { assets } from '../rows/assets'
import { isRedeemed } from '../rows/orders'
import { orderFilters } from '../rows/orderStates'

export default {
  index({ world, member }) {
    const orders = world.orders.filter((order) => order.memberId === member.id && !order.removed && !isRedeemed(world, order))
    const count = (state: string) => orders.filter((order) => orderFilters[state]?.(order, world)).length
    return {
      member_info: {
        id: member.id,
        user_name: member.name,
        level_name: 'V1',
        avatar: member.avatar,
        order_nopay_count: count('state_new'),
        order_noreceipt_count: count('state_send'),
        order_notakes_count: count('state_notakes'),
        order_noeval_count: count('state_noeval'),
        return: 0,
        pub_nopay_count: 0,
        pub_noreceipt_count: 0,
        pub_noeval_count: 0,
        favorites_goods: world.favourites.filter((one) => one.memberId === member.id).length,
        favorites_store: world.favouriteStores.filter((one) => one.memberId === member.id).length,
      },
    }
  },
  /** Signs the member in on the device whose code was scanned: first the scan, then the consent. */
  goLogin({ member, data }) {
    if (!data.smUrl || (data.type !== '1' && data.type !== '2')) refuse('二维码已失效')
    return { member_id: member.id }
  },
  my_asset: assets,
} satisfies Controller
