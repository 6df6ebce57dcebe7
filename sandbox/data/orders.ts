import { pictureAddress } from '../frame/addresses'
import type { Goods, GoodsVariant, Order, Review } from '../records'
import { day, dice, now } from './random'

const good = ['品相很好，包装严实，到货第二天就种下了。', '比图片还漂亮，老板还教了怎么养护。', '发货快，尺寸和描述一致，会回购。', '工地上用的，质量过关，价格实在。', '装好以后整个院子都不一样了，邻居都来问链接。']
const medium = ['东西还行，物流慢了两天。', '颜色和照片有一点差别，可以接受。', '中规中矩，价格再低点就好了。']
const bad = ['到货有破损，客服处理得太慢。', '比想象的小，没有达到预期。']
const later = ['用了一个月再来评价，状态很好。', '长势喜人，已经推荐给朋友了。', '过了一个雨季，没有变形。']

/** The samples have many reviews, so that their lists have pages. */
export function reviews(goods: Goods[], variants: GoodsVariant[]): Review[] {
  const rows: Review[] = []
  for (const { id: goodsId, kind } of goods) {
    const roll = dice(goodsId * 31)
    const own = variants.filter((variant) => variant.goodsId === goodsId)
    const count = goodsId === 1 ? 36 : goodsId < 100 ? 6 : roll.between(0, 4)
    for (let place = 0; place < count; place++) {
      const score = roll.pick([5, 5, 5, 5, 4, 4, 3, 2, 1])
      const at = now() - roll.between(2, 200) * day
      const photos = (seed: number) => [0, 1, 2].slice(0, roll.between(1, 3)).map((more) => pictureAddress(kind, goodsId * 10 + ((seed + more) % 10)))
      rows.push({
        id: rows.length + 1,
        variantId: roll.pick(own).id,
        memberId: roll.between(3, 20),
        score,
        text: roll.pick(score > 3 ? good : score > 1 ? medium : bad),
        at,
        pictures: roll.chance(35) ? photos(place) : [],
        answer: roll.chance(30) ? '感谢支持，有任何问题随时联系客服。' : '',
        ...(roll.chance(20) && { again: { text: roll.pick(later), at: Math.min(at + 30 * day, now() - day), pictures: roll.chance(40) ? photos(place + 5) : [], answer: '' } }),
      })
    }
  }
  return rows.sort((one, other) => other.at - one.at)
}

/** Orders of the first buyer, at least one for each state that a list can show. */
export function orders(variants: GoodsVariant[], goods: Goods[]): Order[] {
  const rows: [variantId: number, quantity: number, state: Order['state'], days: number][] = [
    [1401, 2, 'new', 0],
    [101, 1, 'paid', 1],
    [201, 20, 'sent', 4],
    [1301, 1, 'received', 12],
    [1101, 1, 'cancelled', 20],
    [601, 1, 'new', 0],
  ]
  return rows.map(([variantId, quantity, state, days], place) => {
    const { price, goodsId } = variants.find((variant) => variant.id === variantId)!
    const number = `8000${String(place + 1).padStart(8, '0')}`
    return {
      id: place + 1,
      number,
      payNumber: `9${number}`,
      memberId: 1,
      storeId: goods.find((one) => one.id === goodsId)!.storeId,
      state,
      placedAt: now() - days * day - 600,
      lines: [{ variantId, quantity, price }],
      freight: 0,
      total: price * quantity,
      receiver: { name: '张园', phone: '13800000001', address: '浙江省 杭州市 西湖区 西溪花园9幢101室' },
      message: '',
      payWay: 'online',
      reviewed: false,
    }
  })
}
