/*
 * Lists goods sold cheaper to groups or for a limited time, and shows a single group. Both lists
 * let cheaperGoods pick and page the goods by a test, then turn each into a row with the
 * percentage of its offer.
 */
import { list, type Controller } from '../frame/controller'
import { only } from '../frame/lookup'
import type { Goods } from '../records'
import { share, yuan } from '../rows/amounts'
import { cheaperGoods } from '../rows/goods/campaigns'
import { offerOf, runningGroupBuy, shownVariant } from '../rows/goods/goods'
import { groupInfo } from '../rows/orders/groups'
import type { World } from '../world'

function row(world: World, goods: Goods, percent: number) {
  const variant = shownVariant(world, goods)
  const price = share(variant.price, percent)
  // The cut is taken in cents before formatting: a usual price of 10000 and a reduced one of 8000
  // give 2000.
  return { about: { goods_id: variant.id, goods_name: goods.name }, picture: variant.pictures[0], price: yuan(price), usual: yuan(variant.price), cut: yuan(variant.price - price) }
}

export default {
  info: ({ world, data, visitor }) => ({ pintuan_info: groupInfo(world, data, visitor) }),
  list({ world, data }) {
    const { rows, more } = cheaperGoods(world, data, (goods) => Boolean(runningGroupBuy(goods)))
    const goods_list = rows.map((goods) => {
      // The assertion rests on the test given to cheaperGoods, which lets through just the goods
      // with a running group buy.
      const { people, percent } = runningGroupBuy(goods)!
      const { about, picture, price, usual } = row(world, goods, percent)
      return { ...about, goods_image_url: picture, pintuan_name: '邻里拼团', min_num: people, pintuan_price: price, goods_price: usual }
    })
    return list({ goods_list }, only(more, 'hasmore'))
  },
  /** The rows come as a map. */
  xianshiList({ world, data }) {
    // An offer may be of another type, so its presence alone is not enough.
    const { rows, more } = cheaperGoods(world, data, (goods) => offerOf(goods)?.type === 'xianshi')
    const goods_list = rows.map((goods) => {
      const offer = offerOf(goods)!
      const { about, picture, price, cut } = row(world, goods, offer.percent)
      return { ...about, image_url_240: picture, xianshi_title: offer.title, xianshi_price: price, down_price: cut }
    })
    // Spreading the array makes its places the keys: two rows become { 0: ..., 1: ... }, and no
    // rows give an empty object.
    return list({ goods_list: { ...goods_list } }, only(more, 'hasmore'))
  },
} satisfies Controller
