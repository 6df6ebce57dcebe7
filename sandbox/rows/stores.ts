import { rowOf } from '../frame/lookup'
import type { FullGift, Store } from '../records'
import type { World } from '../world'
import { yuan } from './amounts'

const average = { description: 4.7, service: 4.7, delivery: 4.6 }

function credit(label: string, score: number, trade: number) {
  const difference = Math.round(((score - trade) / trade) * 100)
  const [percent_class, percent_text] = difference > 0 ? ['high', '高于'] : difference < 0 ? ['low', '低于'] : ['equal', '持平']
  return { text: label, credit: score.toFixed(1), percent: difference ? `${Math.abs(difference)}%` : '----', percent_class, percent_text }
}

/** The store as a goods page shows it. */
export const storeInfo = (store: Store) => ({
  store_id: store.id,
  store_name: store.name,
  is_own_mall: Number(store.ownMall),
  default_im: store.contactId,
  store_credit: {
    store_desccredit: credit('描述相符', store.credits.description, average.description),
    store_servicecredit: credit('服务态度', store.credits.service, average.service),
    store_deliverycredit: credit('发货速度', store.credits.delivery, average.delivery),
  },
})

/** "满即送" as cart and checkout say it. */
export const fullGiftRow = (world: World, { from, off, giftVariantId }: FullGift) => ({
  desc: `单笔订单满${yuan(from)}元立减${yuan(off)}元`,
  url: giftVariantId ? rowOf(world.variants, giftVariantId).pictures[0] : '',
})
