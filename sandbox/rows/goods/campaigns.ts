/*
 * Finds campaigns by kind and prices goods for them. Callers pick a campaign, then hand it over
 * with a goods number to get a row with both prices. cheaperGoods goes another way: it knows no
 * campaign, and a test passed in by the caller decides which goods count as cheaper.
 */
import { now } from '../../data/random'
import { page, refuse, type Fields } from '../../frame/controller'
import { pictureAddress } from '../../frame/addresses'
import { rowOf } from '../../frame/lookup'
import type { Campaign, Goods } from '../../records'
import type { World } from '../../world'
import { share, yuan } from '../amounts'
import { shownVariant } from './goods'
import { classesBelow } from './goodsSearch'

export const secondsLeft = (until: number): number => Math.max(0, until - now())

export const bannerOf = ({ id, title }: Campaign, kind: 'banner' | 'campaign' = 'banner') => pictureAddress(kind, id, title)

/** A goods with its usual price and that of the campaign. */
export function campaignGoods(world: World, { kind, percent }: Pick<Campaign, 'kind' | 'percent'>, goodsId: number) {
  const goods = rowOf(world.goods, goodsId)
  // The percent is what remains to be paid: at 80, a variant of 10000 cents gets a campaign price
  // of 8000. The row carries the number of this variant, not that of the goods.
  const variant = shownVariant(world, goods)
  const picture = variant.pictures[0]
  return {
    goods_id: variant.id,
    goods_name: goods.name,
    goods_img_url: picture,
    goods_price: yuan(variant.price),
    [`${kind}_price`]: yuan(share(variant.price, percent)),
  }
}

export const campaignsOf = (world: World, kind: Campaign['kind'], fits: (campaign: Campaign) => boolean = () => true): Campaign[] =>
  world.campaigns.filter((one) => one.kind === kind && one.endsAt > now() && fits(one))

export const campaignOf = (world: World, kind: Campaign['kind'], id: string | undefined): Campaign =>
  world.campaigns.find((one) => one.kind === kind && one.id === Number(id)) ?? refuse('活动不存在或已结束')

/** The goods of a class, or of all, that a price cut or a "拼团" makes cheaper now. */
export function cheaperGoods(world: World, data: Fields, isCheaper: (goods: Goods) => boolean) {
  const classes = classesBelow(world, Number(data.gc_id) || 0)
  // Without gc_id the class test is skipped, so goods of whatever class pass.
  return page(world.goods.filter((goods) => !goods.away && isCheaper(goods) && (!Number(data.gc_id) || classes.has(goods.classId))), data)
}
