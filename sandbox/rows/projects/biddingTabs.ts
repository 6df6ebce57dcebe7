import type { Bid, Instalment } from '../../data/demands'
import type { World } from '../../world'
import { rowOf } from '../../frame/lookup'
import { publicDemands } from './demands'
import { bidsOfStore, bidsOn, instalmentsOf } from './projects'

/** What a store finds on the tabs of its bidding centre; its home counts the same. */
export function biddingTabs(world: World, storeId: number) {
  const won = bidsOfStore(world, storeId, 'jiaofuzhong', 'yijieshu').filter(({ state }) => state === 'chosen')
  return {
    toBid: publicDemands(world).filter((demand) => demand.state === 'toubiaozhong' && !bidsOn(world, demand).some((bid) => bid.storeId === storeId)),
    bids: bidsOfStore(world, storeId, 'toubiaozhong', 'xuanbiaozhong'),
    underway: won.filter(({ demandId }) => rowOf(world.demands, demandId).state === 'jiaofuzhong'),
    /** The buyer has accepted work, and the store hasn't said yet how it was to work for him. */
    toReview: won.filter((bid) => finishedParts(world, bid).some(({ storeReview }) => !storeReview)),
    reviewed: won.filter((bid) => finishedParts(world, bid).length && finishedParts(world, bid).every(({ storeReview }) => storeReview)),
  }
}

export const finishedParts = (world: World, bid: Bid): Instalment[] =>
  instalmentsOf(world, bid).filter(({ state }) => state === 'accepted' || state === 'done')
