/*
 * Gathers the numbers for the member's home page, confirms a sign-in by scanned code, and follows
 * or unfollows other members' shops. The counts are worked out afresh from orders, refunds,
 * instalments and favourites on each call, so no stored counter has to be kept in step.
 */
import type { Instalment } from '../data/demands'
import { refuse, type Controller } from '../frame/controller'
import type { Member } from '../records'
import { assets } from '../rows/assets'
import { isRedeemed } from '../rows/orders/orders'
import { orderFilters } from '../rows/orders/orderStates'
import { projectOf } from '../rows/projects/projects'
import { ownRefunds } from '../rows/orders/refunds'
import { shopOwner } from '../rows/shops'
import type { World } from '../world'

/**
 * Gives the stored record itself, not a copy, which lets delfollow remove it by identity.
 */
const follows = (world: World, { id }: Member, owner: number) => world.followedShops.find((one) => one.memberId === id && one.ownerId === owner)

export default {
  index(call) {
    const { world, member } = call
    // Removed and redeemed orders are left out once here, so they are missing from all four order
    // counts below.
    const orders = world.orders.filter((order) => order.memberId === member.id && !order.removed && !isRedeemed(world, order))
    // Where nothing waits there is no number.
    const count = (state: string) => orders.filter((order) => orderFilters[state]?.(order, world)).length || ''
    // The two calls fetch two separate sets of refunds; what counts is anything neither paid nor
    // refused.
    const unsettled = [...ownRefunds(call, false), ...ownRefunds(call, true)].filter(({ state }) => state !== 'paid' && state !== 'refused')
    const instalments = world.instalments.filter((one) => projectOf(world, one).memberId === member.id)
    // An instalment has no member of its own here; it belongs to whoever owns its project. Three
    // unpaid ones give 3, none gives an empty string.
    const due = (state: Instalment['state']) => instalments.filter((one) => one.state === state).length || ''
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
        return: unsettled.length || '',
        pub_nopay_count: due('unpaid'),
        pub_noreceipt_count: due('delivered'),
        pub_noeval_count: due('accepted'),
        favorites_goods: String(world.favourites.filter((one) => one.memberId === member.id).length),
        favorites_store: String(world.favouriteStores.filter((one) => one.memberId === member.id).length),
      },
    }
  },
  /** Signs the member in on the device whose code was scanned: first the scan, then the consent. */
  goLogin({ member, data }) {
    // Both steps get the same checks and the same answer; a type other than "1" or "2" counts as
    // an expired code.
    if (!data.smUrl || (data.type !== '1' && data.type !== '2')) refuse('二维码已失效')
    return { member_id: member.id }
  },
  my_asset: assets,
  addfollow({ world, member, data }) {
    const { id: ownerId } = shopOwner(world, data.mid)
    if (ownerId === member.id) refuse('不能收藏自己的小店')
    // A shop is known by its owner's member id, and one member may follow it once, so delfollow
    // has a single record to remove.
    if (follows(world, member, ownerId)) refuse('您已收藏该小店')
    world.followedShops.push({ memberId: member.id, ownerId })
    return 1
  },
  delfollow({ world, member, data }) {
    const followed = follows(world, member, Number(data.mid)) ?? refuse('您还没有收藏该小店')
    world.followedShops = world.followedShops.filter((one) => one !== followed)
    return 1
  },
} satisfies Controller
