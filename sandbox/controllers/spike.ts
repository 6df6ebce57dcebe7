/*
 * Serves the 'spike' campaigns, running or still to come, and the goods of a single one. Both
 * actions build their goods with `goodsOf`, and both compare the campaign's start with the present
 * time, so a campaign changes sides without anything being stored.
 */
import { now } from '../data/random'
import { list, page, type Controller } from '../frame/controller'
import { only } from '../frame/lookup'
import type { Campaign } from '../records'
import { bannerOf, campaignGoods, campaignOf, campaignsOf, secondsLeft } from '../rows/goods/campaigns'
import type { World } from '../world'

/**
 * Takes the campaign first and the goods id second, so the result can be handed to `map`. The
 * percentage is 0 before the start and then follows from the id, which keeps it the same on every
 * call: id 12 gives 444 % 101 = 40.
 */
const goodsOf = (world: World, campaign: Campaign) => (id: number) => ({
  ...campaignGoods(world, campaign, id),
  spike_percent: campaign.startsAt > now() ? 0 : (id * 37) % 101,
})

export default {
  spike_list({ world, data }) {
    // `<=` binds tighter than `===`, so 'spiking' keeps campaigns that have started and any other
    // state keeps those that have not.
    const { rows, more } = page(campaignsOf(world, 'spike', ({ startsAt }) => startsAt <= now() === (data.state === 'spiking')), data)
    return list(
      {
        spike_list: rows.map((one) => ({ spike_id: one.id, spike_common_bg: bannerOf(one, 'campaign') })),
        recommend_goods: Object.fromEntries(rows.map((one) => [one.id, one.goodsIds.slice(0, 6).map(goodsOf(world, one))])),
      },
      only(more, 'hasmore'),
    )
  },
  spike_brands({ world, data }) {
    const campaign = campaignOf(world, 'spike', data.brand_id)
    const { rows, more } = page(campaign.goodsIds, data)
    // Counts down to the end of a running campaign; one that has not begun gets 0.
    const spike_info = { spike_banner: bannerOf(campaign), to_time: campaign.startsAt > now() ? 0 : secondsLeft(campaign.endsAt) }
    return list({ spike_info, goods_list: rows.map(goodsOf(world, campaign)) }, only(more, 'hasmore'))
  },
} satisfies Controller
